// The numbers of the incidents. Their texts are in the table of incidents.cpp.
#pragma once

enum incident_code : int {
    no_incident = 0,

    // Of any loader.
    incident_file = 251,           // a file cannot be used: its number, errno, a file_operation
    incident_unreadable = 2651,    // see report_unreadable
    incident_inconsistent = 2656,  // see report_inconsistent
    incident_no_memory = 2657,     // see report_no_memory
    incident_no_resource = 2660,   // no equipment number, access, link or the like is left
    incident_internal_error = 2663,
    incident_list_full = 2674,         // a list has no room for another object
    incident_exception = 2675,         // a fault was caught
    incident_not_on_pc = 2699,         // see sgnalinc_WinNT_error
    incident_configuration = 2710,     // the configured sizes do not fit the data
    incident_row_inconsistent = 4351,  // see sgnalinc_data_inconsistent
    incident_row_exception = 4352,     // see sgnalinc_longjmp
    incident_row_no_memory = 4353,     // see sgnalinc_newtel

    // Of the running exchange.
    incident_mailbox_failed = 39,  // a message to a mailbox
    incident_send_failed = 266,    // a message to another process
    incident_wakeup_chain = 278,   // a chain of wake-ups is too long or unknown
    incident_bad_reference = 340,  // a number or entry that is not where it should be
    incident_callback_zone_unused = 341,

    // The translator.
    incident_overflow_loop = 253,  // a group's overflow leads into a loop
    incident_no_dpnss_prefix = 1006,
    incident_translator_inconsistent = 2659,
    incident_translator_problem = 2671,  // with a directory number or a text

    // Boards and their programs.
    incident_dsp_busy = 1054,          // a conference program has circuits in use
    incident_dsp_has_messages = 1056,  // voice guides are still loaded
    incident_unknown_dsp_layout = 1253,
    incident_dsp_taken = 1254,        // a program runs there already
    incident_unfit_dsp_board = 1255,  // the board cannot run the program
    incident_bad_modular_conference = 1256,
    incident_switch_bad_index = 1278,
    incident_switch_bad_kind = 1279,
    incident_w148_wrong_crystal = 1280,
    incident_w148_wrong_type = 1281,
    incident_no_conference_number = 1500,
    incident_not_enough_accesses = 2885,

    // Terminals.
    incident_no_dect_visitor = 1353,  // no station is left for a visiting handset
    incident_dect_list_full = 1354,
    incident_dect_insertion = 1361,  // a handset's identity does not fit any more
    incident_duplicate_ipui = 1389,
    incident_phone_file = 1411,
    incident_remote_extensions_full = 5900,
    incident_remote_ghosts_full = 5901,

    // Trunks: a value that is corrected, or a map that is changed.
    incident_npd_bad_did = 4300,
    incident_npd_bad_npi = 4301,
    incident_b3_to_internal_changed = 4302,
    incident_b3_public_changed = 4303,
    incident_npd_bad_number_use = 4304,
    incident_bad_npd_selector = 4305,
    incident_private_number_bad_npi = 4306,
    incident_private_number_bad_id = 4307,
    incident_internal_to_b3_changed = 4308,

    // Attendants.
    incident_no_console = 1300,

    // Features.
    incident_yrd_in_service = 2402,
    incident_yrd_out_of_service = 2403,
    incident_yrd_no_circuit = 2404,
    incident_yrd_user_failed = 2405,
    incident_yrd_subscriber_state = 2406,
    incident_bad_message_language = 2684,
    incident_management_error = 2685,
    incident_csta_buffers_exhausted = 4033,

    // The files of voice sub-messages.
    incident_submessage_unopened = 4115,
    incident_submessage_bad_format = 4116,
    incident_submessage_duplicate = 4117,
    incident_submessage_scan_failed = 4118,
    incident_submessage_no_access = 4119,
    incident_submessage_refused = 4120,

    // Data networks.
    incident_atm_no_logical_port = 47,
    incident_not_written = 2652,      // a number could not be entered
    incident_x25_not_digits = 2683,   // an address of a data point has other characters
    incident_atm_port_failed = 2551,  // a port cannot be set up
    incident_atm = 4162,              // the three numbers tell what and where
};
