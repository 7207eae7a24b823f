// The repertories of the sets: numbers and names that the user keeps under the entries of his own set.
#pragma once

// Step: makes the repertory of each set and fills it from REPERT. Needs the stations.
void inirepert();
