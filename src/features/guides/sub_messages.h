// Sub-messages: the recordings of which voice guides are composed, as files on disk and in the memory of
// boards.
#pragma once

// Step: checks the files of /KRV3ext/vg/krv and fills smfile_tbl with the sound ones. Where a sub-message has
// several current files, they are renamed so that none is.
void inisubmsg();

// Step: reads SMLOC and marks on each board the sub-messages that it shall hold. The first row that names a
// board without voice guides ends the table.
void inismloc();
