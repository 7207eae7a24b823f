// What waiting calls need at run time, made at start-up. These steps read no table.
#pragma once

// Step: fills pt_tabVirtualTrunk with as many virtual trunks as there may be real ones, and puts all into
// pt_WaitQueueVIRFreeList.
void ini_tabVirtualTrunk();

// Step: fills pt_tab_FsbWait, and gives each resource group its lists for the free wait time and the range of
// its priorities. Needs the secondary rules.
//
// Where groups are connected with a waiting room each lists all the others, in an order of its own, so time
// and memory grow with the square of their number: 70,000 boxes at most. Other groups are walked once.
void initFsbWaitData();
