/*
 * Creates the program's eight translators, each with its own semaphore, and ends the program at
 * the first that gets no memory.
 */
#include "translator/translators.h"

#include <cstdlib>
#include <new>
#include <string>

#include "base/incidents.h"

namespace {

// Without its translators the exchange would find fault with every row that names a number.
[[noreturn]] void end_without(const char *what) {
    sgnalinc_newtel_pointer(what);
    std::exit(1);
}

template <class Translator>
void create(Translator *&translator, semaphore &changes, const std::string &name) {
    // Lets the initialization run again: an earlier translator is replaced, and deleting a null
    // pointer does nothing.
    delete translator;
    translator = new (std::nothrow) Translator(changes);
    if (translator == nullptr) end_without(name.c_str());
    if (!translator->is_usable()) end_without((name + "->Initialize()").c_str());
}

}  // namespace

void Remanent_Translator_Initialization() {
    // Static because the translators keep references to these after the function returns.
    static semaphore changes[8];
    create(Tsl, changes[0], "Tsl");
    create(Tsl_Suf, changes[1], "Tsl_Suf");
    create(Tsl_Rout, changes[2], "Tsl_Rout");
    create(Tsl_Inv_LSD, changes[3], "Tsl_Inv_LSD");
    create(X25_did[0], changes[4], "X25_did[0]");
    create(X25_did[1], changes[5], "X25_did[1]");
    create(X25_Phy_Addr, changes[6], "X25_Phy_Addr");
    create(X25_Isdn_Addr, changes[7], "X25_Isdn_Addr");
}
