// The boards of other nodes on which this node has its calls recorded.
#pragma once

// Step: reads the rows of NICERCD that are of the associated node and fills NICE_Remote_Resources_List. Needs
// ini_csta.
void ininicerecording();
