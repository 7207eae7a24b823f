// The running exchange for one test: keeps what the senders of base/call_server.h get while it exists.
//
//     call_server_recorder exchange;
//     exchange.status["ipcSend"] = -3;  // this sender fails from now on
//     ...
//     const auto events = exchange.sent("sendlgevt");
//     ASSERT_EQ(events.size(), 1u);
//     EXPECT_EQ(events[0].numbers, (request_numbers{neqt, 474}));
//     EXPECT_EQ(record_of(events[0]).get<std::int16_t>(4), 216);
#pragma once

#include <cstdint>
#include <map>
#include <ostream>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/text.h"

using request_numbers = std::vector<std::int64_t>;

class call_server_recorder : public call_server_receiver {
  public:
    // Everything received, in its order, failed requests included.
    std::vector<call_server_request> requests;

    // The requests of one sender.
    std::vector<call_server_request> sent(std::string_view sender) const {
        std::vector<call_server_request> found;
        for (const call_server_request &request : requests)
            if (request.sender == sender) found.push_back(request);
        return found;
    }

    // What a sender returns, by its name; 0 for those that are not here.
    std::map<std::string, int> status;

    // The answers to questions. What is not here is answered as without an exchange.
    std::map<std::pair<int, int>, int> signalling_messages;  // how many wait, by channel and kind
    std::map<int, int> virtual_messages;                     // how many wait, by channel
    std::map<int, int> data_communications;                  // by equipment
    std::map<int, void *> zones;                             // by equipment
    std::map<std::string, int> icon_states;                  // by the icon's bytes

  private:
    int receive(const call_server_request &request) override {
        requests.push_back(request);
        return answer(status, request.sender, 0);
    }
    void *get_sig(int channel, int kind) override { return take_one(signalling_messages[{channel, kind}]); }
    void *get_vir(int channel) override { return take_one(virtual_messages[channel]); }
    int dcom_number(int equipment) override { return answer(data_communications, equipment, -1); }
    void *interro_neqt(int equipment) override { return answer(zones, equipment, nullptr); }
    int translate_segment_into_icon_sfkpc(std::string_view icon) override {
        return answer(icon_states, std::string(icon), 0);
    }

    template <class Map>
    static typename Map::mapped_type answer(const Map &answers, const typename Map::key_type &key,
                                            typename Map::mapped_type otherwise) {
        const auto found = answers.find(key);
        return found != answers.end() ? found->second : otherwise;
    }

    // A waiting message has no content: any address stands for it.
    void *take_one(int &waiting) {
        if (waiting <= 0) return nullptr;
        --waiting;
        return this;
    }
};

// The bytes of a request, to be read field by field.
inline fixed_record record_of(const call_server_request &request) {
    fixed_record record(request.bytes.size());
    request.bytes.copy(record.data(), record.size());
    return record;
}

// How a failed expectation shows a request.
inline void PrintTo(const call_server_request &request, std::ostream *out) {
    *out << request.sender;
    for (std::int64_t number : request.numbers) *out << ' ' << number;
    *out << " [";
    for (unsigned char byte : request.bytes) *out << formatted(" %02x", byte);
    *out << " ]";
}
