// The memory of the exchange's model.
#pragma once

// Allocates the tables that the loaders fill, sized by the maxima, in a fixed order. The first failure is
// reported and leaves the tables after it empty; only three groups of them fail by themselves.
void tableCreation();
