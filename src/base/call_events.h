// Events to the processes that handle equipments and applications. They leave through base/call_server.h, and
// each sender answers as that does: 0 or more when done.
#pragma once

#include <cstdint>

// Events that the features send, and their values.
constexpr int event_display = 15, redraw_idle_screen = 43;
constexpr int event_service = 22, back_in_service = 2;
constexpr int event_lamp = 44, message_lamp_on = 33, message_lamp_off = 34;
constexpr int event_cancel_network_callback = 108;

// To an equipment or a station.
int sendlevt(int addressee, int event, std::int32_t value);
inline int send_evt_neqt(int addressee, int event, int neqt) { return sendlevt(addressee, event, neqt); }
int send_evt(int addressee, int event, int first_word, int second_word);
int send_evt(int addressee, int event, int first_byte, int second_byte, int word);
inline int send_evt_short(int addressee, int event, int word) { return send_evt(addressee, event, word, 0); }

// Tells a console that one of its features is on or off. Only the call handling of a running exchange can.
inline void KTXA_DeviceFeature(int /* kind */, bool /* on */, int /* feature */, int /* neqt */) {}

// Two bytes to the broadcast channel, while that is loaded. A failure is reported.
inline std::uint8_t ex_bc;  // not 0: it is
void send_bc(int first, int second);

// Counts one more in a byte that stops at 255; answers the new count.
inline int incr_ubyte(std::uint8_t *counter) { return *counter == UINT8_MAX ? UINT8_MAX : ++*counter; }
inline int inr_oct(std::uint8_t *counter) { return incr_ubyte(counter); }

// Asked by the running exchange.
int send_evt_lowprio(int addressee, int event, int word);

// To the ATM part of an equipment.
int sendlevt_atm(int addressee, int event, std::int32_t value);
int send_evt_atm(int addressee, int event, int one_byte);

// To an instance of an application.
int sendlevt_appli(int instance, int application, int event, std::int32_t value);
int sendssevt_appli(int instance, int application, int event, int first_word, int second_word);
int sendsevt_appli(int instance, int application, int event, int word);
int send_evt_appli(int instance, int application, int event, int one_byte);
