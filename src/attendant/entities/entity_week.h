// The weekly schedules by which an entity changes its state, one for the calls that go out and one for those
// that come in. Days count from Sunday, minutes from midnight.
#pragma once

#include <cstdint>

#include "attendant/entities.h"

// The state that the last switch point of this day or the day before has left; else no_entity_state.
std::uint8_t scheduled_state(const entity_schedule &schedule, int minute, int day);

// Read ENTBASCUL (out) and ENTBASCU2 (in), and give each entity the state that it has at this time.
void read_entity_bascul();
void read_entity_bascul2();

// Asked by the running exchange.

// Empty the schedule of an entity for calls out, and in. False when there is no such entity.
bool meme_que_ope(int entity);
bool meme_que_ope2(int entity);

// The last switch point of the day, for calls out and in, that is not after the minute; of equal ones the
// first. False when there is none, or no such entity.
bool maxinf(int entity, int minute, int day, int *index);
bool maxinf2(int entity, int minute, int day, int *index);
