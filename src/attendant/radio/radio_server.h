// A push-to-talk radio conference: joins the sets of a fixed list of subscribers to a radio channel through
// one conference circuit. Up to three slots belong to the server's own functions, each of which it calls
// under a number; the others are lent to the subscribers' sets as they register. A registered set is a user,
// and goes by its equipment number; subscribers go by their place in the list. -1 stands for none of either.
//
// radio_server.cpp has the service and the users, radio_channel.cpp the arbitration of the channel.
#pragma once

#include <bitset>
#include <cstdint>

#include "attendant/broadcast/broadcast.h"
#include "base/byte.h"

enum YrdSubscriberState : std::uint8_t { subscriber_absent, subscriber_registered, subscriber_cleaned };

enum yrd_server_state : std::uint8_t {
    yrd_out_of_service,
    yrd_in_service,
    yrd_without_circuit,
    yrd_without_radio,  // this and the next two: the function has a number and is not connected
    yrd_without_detection,
    yrd_without_recording,
};

BTYRQ_numunpack_TA1D unpack_format(const BTYRQ_abpqmcdu_TA1D &number);

class YRDServer : public Broadcast {
  public:
    static constexpr int radio_slot = 1, record_slot = 2, detection_slot = 3;

    explicit YRDServer(int object = 0);

    // What the management sets. A function without number is not used.
    void set_name(const char *name) { identity_.name = name; }
    void set_number(const BTYRQ_abpqmcdu_TA1D &number) { identity_.number = number; }
    const BTYRQ_abpqmcdu_TA1D &get_number() const { return identity_.number; }
    void set_radio_number(const BTYRQ_abpqmcdu_TA1D &number) { set_function(radio_slot, number); }
    void set_detection_number(const BTYRQ_abpqmcdu_TA1D &number) { set_function(detection_slot, number); }
    void set_record_number(const BTYRQ_abpqmcdu_TA1D &number) { set_function(record_slot, number); }
    void set_activity_number(const BTYRQ_abpqmcdu_TA1D &number) { activity_number_ = number; }

    void set_mod(int modular) { mod_ = static_cast<std::int16_t>(modular); }  // how its circuit is cut
    void set_type(int type) { type_ = static_cast<std::int16_t>(type); }      // see get_nb_reserved_access
    void set_cat_robinet(int category) { identity_.cat_robinet = byte(category); }
    void set_implicit_prio(int mode, int level) { identity_.implicit_prio = create_prio(mode, level); }
    void set_gfu_list(int list) { gfu_.gfu_no_list = static_cast<std::int16_t>(list); }
    void set_gfu_acc_entr(std::uint8_t incoming_access) { gfu_.gfu_entr = incoming_access; }

    // The subscribers. There are as many as the circuit has entries beside those that the type reserves; a
    // place behind them is ignored, and has no number.
    int circuit_size() const;  // 0 for an unknown way to cut it
    static constexpr hvk_dsp_modular_conf_type circuit_mapping() { return radio_conference; }
    int get_nb_reserved_access() const;  // 3, 2 and 1 for the types 0 to 2
    int get_nb_subscribers() const;
    void set_subscriber_number(int subscriber, const BTYRQ_numunpack_TA1D &number);

    // Service.
    bool operational() const { return operational_; }  // it is meant to serve
    void operational(bool on);
    int circuit_yrd() const { return circuit_; }
    call_result circuit_yrd(int circuit);  // -1 forgets it; a second one is refused
    void init_members();
    void send_in_serv_state_warning(bool in_service);  // once for each change

    // Asked by the running exchange.
    const char *get_name() const { return identity_.name.c_str(); }
    const BTYRQ_abpqmcdu_TA1D &get_radio_number() const { return functions_[radio_slot]; }
    const BTYRQ_abpqmcdu_TA1D &get_detection_number() const { return functions_[detection_slot]; }
    const BTYRQ_abpqmcdu_TA1D &get_record_number() const { return functions_[record_slot]; }
    const BTYRQ_abpqmcdu_TA1D &get_activity_number() const { return activity_number_; }
    bool radio() const { return has_function(radio_slot); }
    bool detection() const { return has_function(detection_slot); }
    bool record() const { return has_function(record_slot); }

    int get_mod() const { return mod_; }
    int get_type() const { return type_; }
    int cat_robinet() const { return identity_.cat_robinet; }
    int implicit_prio() const { return identity_.implicit_prio; }
    const t_Gfu &get_gfu() const { return gfu_; }
    bool activity() const { return reports_activity_; }  // users are told when they are registered
    void activity(bool reported) { reports_activity_ = reported; }

    // The subscribers.
    void set_nb_subscribers(int) {}  // what the management says is ignored: the circuit decides
    void update_subscriber_number(int subscriber,
                                  const BTYRQ_numunpack_TA1D &number);  // its user has to leave
    BTYRQ_numunpack_TA1D get_subscriber_number(int subscriber) const;
    bool subscriber(const BTYRQ_numunpack_TA1D &number, std::int16_t *found) const;
    YrdSubscriberState get_subscriber_state(int subscriber) const { return subscribers_[subscriber].state; }
    void set_subscriber_state(int subscriber, YrdSubscriberState state);  // the standby CPU is told

    yrd_server_state get_state() const;

    // Take a circuit and call the functions. False when it is not operational or has no circuit in service.
    bool ignition(bool make_operational);
    bool ignition_after_switchover();
    void out_of_order(bool for_good);  // releases functions, users and circuit
    bool access_control();             // calls the functions that were released; true when a call went out
    bool connect_radio_channel() { return connect_function(radio_slot); }
    bool connect_detection() { return connect_function(detection_slot); }
    bool connect_record() { return connect_function(record_slot); }

    // Users. Registering gives the equipment of the entry that is lent; it fails for a number that is no
    // subscriber's or is registered already, without a free entry, and while the server does not serve.
    bool register_user(const BTYRQ_numunpack_TA1D &number, int user, int *port);
    bool register_user(const BTYRQ_abpqmcdu_TA1D &number, int user, int *port) {
        return register_user(unpack_format(number), user, port);
    }
    int get_nb_users() const;
    int get_user_id(int user) const;  // its subscriber
    int get_user_equipment(const BTYRQ_abpqmcdu_TA1D &number) const;
    int get_associate_entry_equipment(int user) const;
    bool available_entry(int slot) const {
        return member(slot).state() == member_unavailable && !lent_[slot];
    }
    int get_free_entry() const;
    void enter_up(int subscriber, int user, int slot);
    void clean_up(int subscriber);  // its entry is silent and free again
    void clean_user(int user);      // he has left
    void clean_users();
    void clean_subscribers_state();
    void erase_user(int subscriber);  // he is told to leave, and has
    void disconnect_users() const;    // all are told to leave

    // The radio channel. What a user asks is refused (false) unless he is registered; talking and choosing a
    // channel also need the radio connected. The radio transmits while any user pushes to talk.
    bool exclusive_ptt = false;  // only one at a time may
    bool lock_answer = false;    // a lock that another has is answered as refused, not as locked
    bool push_to_talk(int user, bool on);
    int get_nb_ptt_on() const { return static_cast<int>(pushing_.count()); }
    void ptt_ack(bool transmitting);  // the radio's answer, which may come when nobody pushes any more
    void send_ptt_ack_to_users() const;
    bool select_radio_channel(int user,
                              std::uint8_t channel);  // one at a time, and not against another's lock
    void select_radio_channel_ack(YrdRadioChannelAnswer answer, std::uint8_t channel);  // the radio's answer
    bool radio_channel_lock(int user, bool on);  // true when the lock is now as he asked
    void radio_channel_info(int user) const;
    void reset_radio_channel_arbitration();
    void clean_radio_context(int subscriber);  // he gives up whatever he holds
    void send_radio_order(YrdRadioChannelOrder order, std::uint8_t channel) const;
    void send_radio_answer(int user, YrdRadioChannelOrder order, YrdRadioChannelAnswer answer,
                           std::uint8_t channel) const;

  private:
    struct subscriber_entry {
        std::int16_t length = 0;  // 0: nobody
        BTYRQ_numpack_TA1D number;
        YrdSubscriberState state = subscriber_absent;
        std::int32_t user = -1;
        std::int16_t slot = -1;
    };

    bool has_function(int slot) const { return !functions_[slot].empty(); }
    bool is_subscriber(int place) const { return place >= 0 && place < get_nb_subscribers(); }
    bool has_circuit_in_service() const { return circuit_ != -1 && get_circuit(circuit_).in_serv(); }
    bool radio_connected() const { return member(radio_slot).state() == member_connected; }
    void set_function(int slot, const BTYRQ_abpqmcdu_TA1D &number);
    bool connect_function(int slot);
    bool start(bool silence);
    void stop_transmitting();

    bounded_array<BTYRQ_abpqmcdu_TA1D, radio_slot, detection_slot> functions_{};  // their numbers
    BTYRQ_abpqmcdu_TA1D activity_number_;
    std::int16_t mod_ = 0, type_ = 0;
    t_Gfu gfu_;
    bool operational_ = false, announced_in_service_ = false, reports_activity_ = false;

    bounded_array<subscriber_entry, 0, max_parties - 1> subscribers_{};
    std::bitset<max_parties> lent_;  // by slot

    std::bitset<max_parties> pushing_;  // by subscriber
    bool transmitting_ = false;
    std::uint8_t channel_ = 0;
    std::int32_t lock_holder_ = -1, selecting_user_ = -1;
};
