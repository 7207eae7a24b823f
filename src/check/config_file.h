// config.mao: the dimensions of the installation as numbered decimal fields of eight characters. Parameter n
// stands at byte 8 * (n - 1), padded on the left with zeros; a file made here holds 40 of them and a newline.
#pragma once

#include <string>

class cfgFile {
  public:
    explicit cfgFile(std::string path = "/KRV3data/mao/config.mao") : path_(std::move(path)) {}

    // Reads the file; -1, with errno, when it cannot be read. Every parameter then has its default.
    int cfgOpen();
    // Makes a file with all defaults where there is none, and opens it; -1 when that fails.
    int createFile();

    bool holds(int n) const;
    // The parameter's default stands in for one that the file does not hold or that is no number.
    int readParam(int n) const;

    // Refuses with -1 a negative value and one that is too long for its field. Parameters missing before n
    // are written with their defaults.
    int writeParam(int n, int value);

  private:
    std::string path_, content_;
};

inline cfgFile CFG_File;

int getDefaultParValue(int n);
