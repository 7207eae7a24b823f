// Memory in large pages. A program that fills a hundred megabytes with small records spends more time on
// being given each of their pages than on its work.
#pragma once

// Prepares memory for the records to come; to be called once, before them. Nothing is lost where the host has
// no large pages, or not so much memory: pages that nobody touches are not taken.
void prepare_large_pages();
