#include "terminals/service_state.h"

#include "base/byte.h"
#include "check/maxima.h"

void init_state_in_serv(int neqt) {
    if (neqt < 0 || neqt > max_nb_eqt()) return;
    tabneph[neqt]->etat = 0;
    tabneph[neqt]->sous_etat &= byte(~state_details);
}
