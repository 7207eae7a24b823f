// X25SYS.dat: the 12 bytes of s_syst_x25 (trunks/x25_area.h). The word at byte 4 has two values of five bits,
// from bit 8 and from bit 13 on, and in bit 27 that they are given. An older form of the file has only 8
// bytes.
#pragma once

// Reads X25SYS.dat into s_syst_x25; two values that are not given become 8. A file of the older form is
// extended on disk, with the defaults. After a failure, which is reported, s_syst_x25 is as it was.
void ini_x25sys();
