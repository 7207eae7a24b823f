/*
 * Counts the dial digits that a text begins with, up to 30 of them.
 */
#include "translator/digit_number.h"

int Get_Valid_Length(const char *text) {
    int length = 0;
    while (length < 30) {
        const e_Digit_Enum digit = Cvt_Char_To_Digit_Type(text[length]);
        if (digit == digit_end || digit == digit_invalid) break;
        ++length;
    }
    return length;
}
