// Variables of the running exchange that no table fills. Steps of the check give them their start; where a
// group of them is only ever set together, its start is what its members say here.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "base/kernel.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"

inline std::string remanent_tz;  // the time zone as an entry of the environment, at most 100 characters

// Processors, and the couplers that link them: 255 where there is none.
constexpr std::uint8_t role_unknown = 0, role_main = 1, role_standby = 2;
inline std::uint8_t role_cpu;
inline std::uint8_t num_lien_cpu_locale;
inline int cpu_subtype;
struct cpu_links {
    std::uint8_t num_lien_cpu_distante = 255, num_lien_cpu_secours = 255, num_lien_cpu_principale = 255;
    std::uint8_t mode_init_cpu = 0, premier_coupleur = 1;
    std::int32_t neqt_uq1_commut = -1;
};
inline cpu_links other_cpus;

// How lines are distributed on this host.
struct line_distribution {
    bool alpha_line = true, beta_line = true, gamma_line = false;
};
inline line_distribution line_settings;

// Tones of the auxiliary signalling, by digit.
inline bounded_array<std::int16_t, 0, 15> chifmfq23;
inline bounded_array<std::int16_t, 0, 9> chifr_r2;
inline bounded_array<std::int16_t, 0, 14> ton_r2av;
inline bounded_array<std::int16_t, 0, 6> ton_r2ar;
inline bounded_array<std::int16_t, 0, 10> ton_cgct;

inline bounded_array<std::uint8_t, 0, 42> tabdio;  // a translation of codes
inline bounded_array<string40, 0, 3> tab_pi;       // four of the texts that sets show

// The attendant groups, and the names of the exchanges that calls come from and go to.
inline bounded_array<std::array<std::int16_t, 9>, 0, 15> pt_gtna;
inline bounded_array<std::string_view, 0, 9> in_ech, out_ech;

// Voice mail. 255 stands for none.
inline std::uint8_t vp_crystal, octel_voice_mail_type;
inline std::uint8_t nb_vp_qeb_declared;
struct voice_mail_state {
    std::uint8_t nb_vp_boards = 0, cpt_wait_vp = 0;
    bounded_array<std::int32_t, 0, 14> vp_pos_table{};
};
inline voice_mail_state voice_mail_boards;
inline bounded_array<std::int8_t, 0, 6> tabtmpsym;
inline bounded_array<std::int8_t, 0, 18> sizeeis;

// Where the clock of the exchange comes from.
struct clock_source {
    std::int16_t current_cpl_sync = -1, new_cpl_sync = -1;
    bool stop_current_cpl_sync = false, cpl_plus_prio = false, retryed = false;
    std::uint8_t global_synchro_state = 1, uq1_synchro_state = 1, Ts_synchro_zqv155 = 255;
};
inline clock_source clock_synchro;
inline bounded_array<std::int16_t, 0, last_crystal> current_dom_sync;  // by crystal

// By equipment number.
inline remanent_table<std::int8_t> vter_enfi;
inline remanent_table<std::int16_t> pttabit;
inline remanent_table<bool> pt_der_chk;

// Steps of the queues; -1 where nothing is linked.
struct queue_step {
    std::int32_t next = -1, former = -1;
};
inline bounded_array<queue_step, 0, 504> tabfilat;

inline std::uint8_t hr_latin;
inline std::int32_t neqt_phant_visio;  // equipment that stands for all video calls

// What switches to night service, by relay.
inline bounded_array<std::int16_t, 0, 499> relainuit;
inline bounded_array<std::int32_t, 0, 499> relaiposte;

// Maintenance alarms: raised when fewer are in service than the threshold says.
struct maintenance_alarm {
    std::int16_t items, nb_present, threshold;
};
enum alarm_subject { ALR_TRUNK, ALR_SET };
inline bounded_array<maintenance_alarm, ALR_TRUNK, ALR_SET> mnt_alr;

// Cyclic tests of boards and auxiliary circuits: where the test stands, and its periods.
inline bounded_array<std::uint8_t, 0, 502> TstCyclCoupl;
inline bounded_array<std::uint8_t, 0, 11> TstCyclAux;
inline bounded_array<std::uint8_t, 0, 257> TstCyclVG;
inline std::uint8_t TstCyclEmR2;

// Call handling.
inline std::uint8_t apelopsda, ryareset, manacc, appel_chb;
struct call_handling {
    int nb_demi_com = 0;                     // half-communication contexts
    std::int16_t cpt_err_codsec_disabt = 0;  // wrong secret codes of callers from outside
    std::uint8_t chif_max_sda = 4, pos_inst = 0, posinsdep = 4, et_res = 45, nchifcod = 4, nmaxsoncarte = 8;
    bool auto_tax = true, res_auto = false, other_cpu_accounting_has_started = false;
    bool rsauvacc = false, autori_tstcyc = true, liaisonvestal = false;
    std::int16_t temp_miroir = 18000, heure_sav = 23, hor_mic = -1;
};
inline call_handling call_settings;

// The management of the exchange while it runs, and its locks.
struct tSemMaoAudit {
    std::uint8_t audit = 0, audits = 0, managements = 0, locks = 0;
    void init() { *this = {}; }
};
inline bounded_array<tSemMaoAudit, 0, 600> Tbl_Access;
inline semaphore accessControl;
struct management_state {
    bool MAO_on = false, MAO_ready = false, MAO_BlockByAFE = false, MAO_BlockMasterCpy = false;
    bool MAO_histo = false, Broadcast_trace = false, audit_trace = false;
    int broadcast_pid = 0;
    bounded_array<std::array<std::uint8_t, 2>, 0, last_crystal> mao_auto_cpl{};  // by crystal
};
inline management_state management_flags;

// Telephony over IP.
inline bool activeQEVSIP, activeGRINDU;
struct ip_state {
    std::uint8_t ip_bit = 56 << 2;  // service class of the packets
    std::array<char, 8> ipp_job{'N', 'O', 'J', 'O', 'B'};
    int cs_prs_session_id = 0, CSIPMsgBufferCounter = 0;
};
inline ip_state ip_settings;
