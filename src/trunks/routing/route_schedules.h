// When automatic route selection takes which order of choice; features/calendar/schedules.h has the records.
#pragma once

// Step: reads ARSCAL, ARSSCH, ARSSCHDAY and ARSTTS into pt_schedule.
void arsSchedule();
