// The columns of a trunk group's rows that go into its record as they are.
#pragma once

#include "schema/trunks.h"
#include "trunks/trunk_groups.h"

void take_overview_columns(donfais &group, const trk_grp_ovw_table &row);
void take_option_columns(donfais &group, const trunkgrp_table &row);  // but for the entity
void take_link_columns(donfais &link, const tablink_table &row);
