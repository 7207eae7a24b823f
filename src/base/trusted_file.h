// Whose programs and patches may run here.
#pragma once

#include <filesystem>

// The real place of a file that nobody can change or replace but the super-user, the owner of this program
// and the user who runs it: they own it and every folder above it, and nobody else can write there. Empty for
// any other.
std::filesystem::path trusted_file(const std::filesystem::path &file);
