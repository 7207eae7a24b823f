// How many of each the exchange can have. They are numbered from 0 on.
#pragma once

constexpr int acd_agents = 5000;  // operators and voice servers
constexpr int processing_groups = 150, resource_groups = 200, pilots = 200;
