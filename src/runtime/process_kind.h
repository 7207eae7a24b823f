// How a program of the exchange uses threads. It says so before start_up; dbforge and dbaudit have one
// thread.
#pragma once

enum class process_kind {
    mono,   // one thread
    actor,  // threads of the kernel's own
    multi,  // the thread library
};
inline process_kind this_process = process_kind::mono;
