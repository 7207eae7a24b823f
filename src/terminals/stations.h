// The stations of the exchange by their logical number.
#pragma once

#include "base/remanent_table.h"

struct poste_tel;
inline logical_table<poste_tel *, number_tag::station> ptdopost;  // null: no such station
