// The loading of the operators and voice servers.
#pragma once

// Step: reads TAB_AGENT and completes the agent data of the stations; an operator who is logged on takes over
// the type of the set under him, and a voice server enters its group. Reports the operators without row. Then
// reads SKILLOPE. Needs the stations with their keys, the processing groups and the skills.
void initAgPost();
