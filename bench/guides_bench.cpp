// The largest menu of the automated attendant, and a directory with every voice sub-message.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "features/guides/automated_attendant.h"
#include "features/guides/sub_messages.h"
#include "milliseconds.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"

namespace {

template <class Work>
void measure(const char *what, double allowed, Work work) {
    double best = 1e9;
    for (int run = 0; run < 5; ++run) best = std::min(best, milliseconds(work));
    std::printf("%-46s %8.2f ms  (%g allowed)%s\n", what, best, allowed,
                best <= allowed ? "" : "   (missed)");
}

void link_all_leaves() {
    ptab_feuille_OAI.allocate(1, menu_leaves);
    for (int leaf = 1; leaf <= menu_leaves; ++leaf)
        for (int key = 1; key <= 4; ++key)
            ptab_feuille_OAI[leaf].keys[key].action = {
                go_to_leaf, static_cast<std::uint8_t>((leaf + key * key) % menu_leaves + 1), {}};
}

bool record_all_messages() {
    const std::string audio(40'000, 'x');
    for (int id = 0; id <= last_submessage; ++id) {
        Wavfile file;
        const std::string path = voice_database_directory + std::to_string(id) + "_greeting^";
        if (!file.create(path, wav_a_law) || !file.add_data(audio) || !file.close()) return false;
    }
    return true;
}

}  // namespace

int main() {
    link_all_leaves();
    measure("a menu of 128 leaves, all linked", 1, too_deep_menus);

    std::string root = std::filesystem::temp_directory_path() / "guides_bench.XXXXXX";
    if (mkdtemp(root.data()) == nullptr) return 1;
    setenv("KRV3_ROOT", root.c_str(), 1);
    std::filesystem::create_directories(root + voice_database_directory);
    const bool recorded = record_all_messages();
    if (recorded) measure("6,000 voice files of 40 KB", 200, inisubmsg);
    std::filesystem::remove_all(root);
    return recorded ? 0 : 1;
}
