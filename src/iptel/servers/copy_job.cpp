/*
 * Keeps one crontab job for the copy to the passive call servers in step with their update
 * schedules. pcsUpdateCronFile chooses between writing the job for the first server in the list
 * and deleting it. Either way the crontab is read, changed in memory and installed only if
 * something changed, so cron isn't restarted needlessly. Failures are told on stderr.
 */
#include "iptel/servers/copy_job.h"

#include <unistd.h>

#include <cstdio>
#include <cstring>

#include "base/host_path.h"
#include "base/settings.h"
#include "check/node_descriptor.h"

namespace {

void tell_failure(const std::string &reason) {
    std::fprintf(stderr, "The copy job of the passive call servers cannot be installed: %s\n",
                 reason.c_str());
}

void install(Cron_List &crontab, bool notify) {
    // Copy_To_File answers an error number, or 0 on success; cron is restarted only after a
    // successful copy.
    if (const int error = crontab.Copy_To_File(management_crontab))
        tell_failure(formatted("%s: %s", management_crontab, std::strerror(error)));
    else if (!RestartCron(management_crontab, "", notify && data_for_monitel.duplicated_cpu))
        tell_failure(formatted("%s is not accepted", management_crontab));
}

bool runs_the_copy(const Cron_Schedule &schedule) {
    // Only the first word is searched, so a job that merely mentions pcscopy in its arguments is
    // kept.
    const std::string program = schedule.command.substr(0, schedule.command.find_first_of(" \t"));
    return program.find("pcscopy") != program.npos;
}

}  // namespace

cron_result pcsFillSchedule(const t_ScsAddress &server, Cron_Schedule &schedule, int offset) {
    constexpr int days_a_week = 7;
    int day = server.update_day;
    if (server.update_type != update_weekly) {
        const std::tm now = local_time_in(offset);
        // Unless the update is weekly, the job is set for the next time the hour comes round. On
        // Saturday (6) at 23:10 with an update at 02:30, 1390 < 150 is false, so day is 7, and 7 %
        // 7 gives 0, Sunday.
        const bool still_today =
            now.tm_hour * 60 + now.tm_min < server.update_hour * 60 + server.update_minute;
        day = still_today ? now.tm_wday : now.tm_wday + 1;
    }
    return schedule.Analyze(formatted("%d %d * * %d %s 1>/dev/null 2>&1", server.update_minute,
                                      server.update_hour, day % days_a_week, bare_copy_command));
}

void updatePcsCronJob(const t_ScsAddress &server, int offset, bool notify) {
    Cron_Schedule job;
    if (pcsFillSchedule(server, job, offset) != cron_line) return;
    Cron_List crontab;
    if (!ReadUsrCron(crontab)) return tell_failure("the crontab cannot be read");
    // Taken before insertKzplPath, so that a change made by that call alone also leads to an
    // installation.
    const std::string before = crontab.text();
    crontab.insertKzplPath();
    crontab.Overwrite_Command(job);
    if (crontab.text() != before) install(crontab, notify);
}

void deletePcsCronJob(bool notify) {
    Cron_List crontab;
    if (access(host_path(crontab_program.value()).c_str(), F_OK) != 0 || !ReadUsrCron(crontab)) return;
    if (crontab.lines.remove_if(runs_the_copy) != 0) install(crontab, notify);
}

void pcsUpdateCronFile(int offset, bool notify) {
    t_tab_ScsRec updates;
    updates.buildTabScsRec(offset);
    const t_ScsRec *nearest = updates.get_ScsRec(0);
    int index;
    // index is read only after isScsAddressRecorded has answered true. If any condition fails, the
    // job is removed.
    if (!SCSWorking && nearest != nullptr && isScsAddressRecorded(nearest->address, &index))
        updatePcsCronJob(*tab_ScsAddress[index], offset, notify);
    else
        deletePcsCronJob(notify);
}
