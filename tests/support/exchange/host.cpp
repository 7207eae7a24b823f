// The host: the dimensions of the installation, its names, and the files and programs that come with it.
#include <sys/utsname.h>

#include "check/config_file.h"
#include "check/hardware_parameters.h"
#include "check/system_options.h"
#include "support/exchange/data_network.h"

namespace {

void add_dimensions(site &s) {
    const std::pair<config_parameter, int> parameters[] = {
        {config_data_terminals, s.data_terminals + 1}, {config_abbreviated_numbers, s.share(15'000)},
        {config_dect_handsets, s.share(5000)},         {config_route_lists, s.share(4000, 6)},
        {config_account_codes, s.share(9999)},         {config_public_translator_tables, 10'000},
        {config_public_translator_references, 10'000}, {config_networks, s.networks},
        {config_supervised_numbers, s.all_stations()}, {config_network_supervisors, s.all_stations()},
        {config_network_sets, s.far_stations()},       {config_x25_commands, 200},
    };
    cfgFile config;
    // The file has to be created before the loop below can write into it, and each call is checked
    // by itself, so a failure is reported against config.mao at once.
    s.expect(config.createFile(), "config.mao");
    for (const auto &[parameter, value] : parameters)
        s.expect(config.writeParam(parameter, value), "config.mao");
    s.write("hardware.mao", formatted("PARA_MAO %d %d\nPARA_MAO %d %d\n", hardware_stations,
                                      adapters_of(s).end(), hardware_display_languages, display_languages));
    // An UPDATE that finds no row succeeds and changes nothing, so the row of this instance must
    // already be in SYSOPT.
    s.run("UPDATE SYSOPT SET value = 1 WHERE instance = ?", {int{option_large_equipment_capacity}});
    s.set_option(option_mu_law, s.has_mu_law());
}

void add_names(site &s) {
    utsname host;
    uname(&host);
    s.write("/etc/hosts", formatted("127.0.0.1 localhost\n10.0.0.1 %s\n10.0.0.2 twincpu\n", host.nodename));
    s.write("/usr/netadm/data/netdata", "NODE_NAME=exchange.example\n");
    s.write("/etc/bootinfo",
            formatted("machine_type:%d\nmachine_subtype:1\n", s.runs_on_cpu_boards() ? 6 : 9));
    s.write("/etc/timezone", "Europe/Paris\n");
    s.write("/etc/snmp/snmp_proto.txt", "# SNMP Version 3\n");
}

void add_delivery(site &s) {
    s.write("version.txt", "R9.0\n");
    s.write("/KRV3bin/descript/deliv_id", "delivery h1.301\n");
    s.write("/KRV3bin/descript/patch_id", "12\n");
    s.write("/KRV3bin/descript/dyn_id", "a\n");
    // The entries console and extras have the same names as two of the files written below.
    s.write("ktxa_ext.dwd", "2\nconsole=GUID+SERV+FAIS 1.02\nextras=JONC+RDV 1.00\n");
    for (const char *file : {"console.dwd", "extras.dwd", "strings.dwd"}) s.write(file, "1.0\n");
}

// The crontab is the file var/crontab of the root, never that of whoever runs the check.
void add_programs(site &s) {
    s.write("/KRV3bin/kzpl/kzpl.cron", "");
    s.write("/var/crontab", "0 3 * * * backup\n");
    // The script finds the root from its own path: called as /tmp/root/usr/bin/crontab, it strips
    // /usr/bin/crontab and works on /tmp/root/var/crontab. It must therefore be started by a path
    // that contains /usr/bin/. With -l it prints the table, otherwise it replaces it by the file
    // named first.
    s.write_program("/usr/bin/crontab",
                    "table=${0%/usr/bin/*}/var/crontab\n"
                    "if [ \"$1\" = -l ]; then cat \"$table\"; else cp \"$1\" \"$table\"; fi\n");
    for (const char *program : {"oneshot/kzpl/write_sip_dns", "oneshot/kzpl/mao", "servers/gbrvstk"})
        s.write_program(std::string("/KRV3bin/") + program, "");
}

}  // namespace

void add_host(site &s) {
    add_dimensions(s);
    add_names(s);
    add_delivery(s);
    add_programs(s);
}
