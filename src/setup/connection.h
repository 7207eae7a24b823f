// The steps that open and close the check.
#pragma once

// Step: connects to the database in the working directory, and says so when the directory holds none.
void connect_cql();

// Step: closes the connection to the database.
void sql_Disconnect();

// Step: copies the environment's TZ, or GMT when it has none, into remanent_tz.
void set_TZ();

// Step: reports a system option that is set without the option that it needs. Fills nothing.
void end_initrem();
