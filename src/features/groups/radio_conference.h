// The servers of the push-to-talk radio conferences (attendant/radio/), as the management has them.
#pragma once

// Step: reads YRDSERV and YRDSERVL and fills table_yrd_server. A server's number outside the table ends the
// step, and the first subscriber of a server that does not exist ends the subscribers.
void ini_yrd_server();
