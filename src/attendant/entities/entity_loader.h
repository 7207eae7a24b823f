// The loading of the entities.
#pragma once

#include "attendant/entities.h"
#include "base/table_numbers.h"

// Step: reads ENTITY, ENTBASCUL, ENTBASCU2, NTTABV and NTTSEL; allocates and fills tb_entite, and gives each
// entity its entry of tb_distri_cdt, its rows of tb_prio_pcot and its distribution files. Needs ini_cdt.
void inientity();

// The entity that a row of another table names. Reports one that there is not, and answers null.
entity_record *entity_of_row(reported_table table, int number);
