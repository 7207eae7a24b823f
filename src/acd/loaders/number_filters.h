// The loading of the numbers that lead to pilots indirectly. Each step allocates its own table.
#pragma once

// Step: reads PILSTAT and PILSTATE and fills pt_tab_pilStat. Needs the call profiles.
void initPilStat();

// Step: reads CLEDFIL and CLEDFILTE and fills pt_FiltCalled; nothing in an exchange without such filters.
void initCledFil();

// Step: reads CLERFIL and fills pt_FiltCaller.
void initClerFil();
