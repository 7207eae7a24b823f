// The loading of the processing groups.
#pragma once

// Step: reads TAB_PG and the table of each kind of group (TAB_PGAG, TAB_PGRE, TAB_PGRT, TAB_PGFO, TAB_PGVG)
// and fills pt_tab_pg, FOR_Bitmap, RE_Bitmap and REM_Bitmap. Reports the groups that their kind's table
// leaves without data, and the first group that a resource group lists and that does not exist. Needs the
// numbering plan, the dialog contexts and the resource groups.
void initProceGroup();
