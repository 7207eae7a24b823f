// The line in the user's crontab that starts the next copy of the database to a passive call server.
//
// Only that line is ever changed, and one that sets PATH added where there is none. Nothing is installed when
// nothing changes.
// A change that cannot be installed is told on standard error. `notify` gives the twin CPU, where there is
// one, the same crontab. `offset` is the number of seconds from now from which the schedule is looked at.
#pragma once

#include "iptel/servers/crontab.h"
#include "iptel/servers/passive_servers.h"

// Schedules the server whose update is nearest. Without one, and on a passive call server, deletes the job.
void pcsUpdateCronFile(int offset, bool notify);

void updatePcsCronJob(const t_ScsAddress &server, int offset, bool notify);
void deletePcsCronJob(bool notify);  // a host without a crontab program has no job

cron_result pcsFillSchedule(const t_ScsAddress &server, Cron_Schedule &schedule, int offset);
