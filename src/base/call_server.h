// The services of the running exchange. Beside these programs none runs that could answer: a request succeeds
// and nothing leaves the process, a question has no answer. The model calls them where the exchange would.
//
// While a call_server_receiver exists, it gets every request and answers every question instead. Tests use
// the one in tests/support/call_server_recorder.h.
//
// Senders return 0 or more when done and a negative status when not. Their bytes are usually those of a
// fixed_record: sendlgevt(neqt, 474, event.bytes()).
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// One call of a function below that is not a question.
struct call_server_request {
    std::string sender;                 // the name of the function
    std::vector<std::int64_t> numbers;  // the numbers passed, in their order; a port_address gives two
    std::string bytes;                  // the event, message, frame or icon passed

    bool operator==(const call_server_request &) const = default;
};

// Stands in for the exchange from its construction to its destruction. Of several, the newest counts.
class call_server_receiver {
  public:
    call_server_receiver();
    virtual ~call_server_receiver();
    call_server_receiver(const call_server_receiver &) = delete;
    call_server_receiver &operator=(const call_server_receiver &) = delete;

    // Takes a request and gives its status.
    virtual int receive(const call_server_request &request) = 0;

    // The questions of the same names below.
    virtual void *get_sig(int channel, int kind) = 0;
    virtual void *get_vir(int channel) = 0;
    virtual int dcom_number(int equipment) = 0;
    virtual void *interro_neqt(int equipment) = 0;
    virtual int translate_segment_into_icon_sfkpc(std::string_view icon) = 0;

  private:
    call_server_receiver *former_;
};

// Messages between processes. The functions that make an address leave it as it is when they fail or nobody
// listens. With a receiver a port is {1, its identifier}, a group {kind, key}, a target its group, and the
// port of a route {1, route}.
struct port_address {
    std::uint32_t words[2] = {};

    bool is_set() const { return words[0] != 0 || words[1] != 0; }
    bool operator==(const port_address &) const = default;
};
struct ipc_message {
    int flags = 0;
    std::string_view body;
    std::string_view annex = {};  // a receiver finds it behind the body
};
inline constexpr std::uint32_t ipc_default_source = 0xDEF0;  // for senders without a port of their own

int grpAllocate(int kind, port_address *group, int key);
int ipcTarget(port_address *target, const port_address &group, int mode);
int uiSite();  // the identifier of the local site
int ipcSend(const ipc_message &message, std::uint32_t source, const port_address &destination);
void route_get_port(int route, std::uint32_t *port_head, std::uint32_t *port_tail);

// Events to the processes that handle an equipment or an application.
// An event block has the event (16 bits) at 0, the addressee (32 bits) at 4 and values from 8 on.
int tstpasm(std::string_view event_block, int count);
// Sends to a mailbox, and traces that. The status is 0 when done.
void sendboit(int mailbox, std::string_view message, short *status);

// Question: the data communication that runs on an equipment, -1 when none does.
int dcom_number(int equipment);

// Memory for the drivers of the boards and for the connections. These answer 0 when done.
int InitRemCpl(std::uint16_t couplers, std::uint16_t boards);
int InitRemCnx(std::uint16_t first_size, std::uint16_t second_size, std::uint16_t third_size,
               std::uint16_t fourth_size);
int AjustInfodescNb();  // the number of descriptors that the third size depends on

// Tell its driver of a new board. These answer 0 when the driver has taken it.
int InitUQ1Board(int crystal, int coupler);
int InitVUNQBoard(int crystal, int coupler);
int InitRXVBoard(int crystal, int coupler, int compressors, int daughter);
int InitWKP_RXVEBoard(int crystal, int coupler, int compressors, int daughter);
int InitRemRXVBoard(int crystal, int coupler, int far_crystal, int far_coupler, int compressors,
                    int daughter);
int InitRemIPBoard(int crystal, int coupler, int far_crystal, int far_coupler, int compressors, int daughter);
int UpdateRemIPBoard(int crystal, int coupler, int compressors);
int InitLinkBoard(int crystal, int coupler, int far_crystal, int far_coupler,
                  std::string_view used_time_slots, int setting);

// Tells the driver of a remote link its far end.
void UpdateRemRXVlink(int crystal, int coupler, int far_crystal, int far_coupler);

// Asked by the running exchange.
// False while requests go nowhere: a large message need not be filled then.
bool call_server_listens();
int portCreate(int actor, port_address *port);  // returns the port's local identifier
int u_portCreate(port_address *port);
int u_portDelete(const port_address &port);
int u_grpAllocate(int kind, port_address *group, int key);
int tstpasm_lowprio(std::string_view event_block, int count);

// A payload has 8 bytes.
int xmon(int addressee, int event, std::string_view payload);
int xmon_appli(int first, int second, int event, std::string_view payload);

// A long event has a head of 4 bytes, which begins with the 16-bit count of the data bytes behind it.
int sendlgevt(int equipment, int event, std::string_view long_event);
int sendlgevt_lowprio(int equipment, int event, std::string_view long_event);

// Frames to other nodes, and commands of 8 bytes to the X.25 packet service.
int send_virtual(int service, int size, const void *frame, int node, int flags);
int shoot_packet(std::string_view packet);

// Questions: the next signalling or virtual message that waits on a channel, null when none does.
void *get_sig(int channel, int kind);
void *get_vir(int channel);
void libmessage(void *message);  // frees a message of get_sig or get_vir

// Question: the terminal zone of an equipment. Leaves `zone` as it is when there is none.
void interro_neqt(int equipment, void **zone);

// Tell the standby CPU of a changed ATM record, and send it a long message.
void atm_maj_dup(int kind, int equipment, const std::vector<int> &values = {});
void SendCpuSec(int kind, std::string_view message);

// An incident of the switching network; it is not printed.
void SendSwitchIncident(int code, const std::vector<int> &values = {});
// An incident of the allocation of a connection; it is not printed.
void SendCnxAllocIncident(int code, const std::vector<int> &values = {});

// Connects the sending side of one equipment to another.
void connexion_em(int equipment, int other);
// Connects a tone to an equipment.
void cx_tona(int equipment, int tone);

// Starts a time-out that sends the event when it expires.
void MON_Start_A_Time_Out(int event, int first_value, int second_value, int duration);

// Shows an icon of two bytes on a key of a set.
void set_icon_sfkpc(int key, std::string_view icon);

// Question: the display state of such an icon, 0 when nobody knows.
int translate_segment_into_icon_sfkpc(std::string_view icon);
