// The heap in large pages. A program that reads a hundred megabytes of tables spends more time on being given
// each of their pages than on its work. (The records of the model have memory of their own.)
#pragma once

// To be called once, at the start of a program. Nothing is lost where the host has no large pages, or not so
// much memory: what nobody touches is not taken.
void prepare_large_pages();
