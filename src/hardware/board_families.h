#pragma once
#include "hardware/board_types.h"
