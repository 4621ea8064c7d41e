#pragma once

#include <cstddef>

// How often memory has been taken since the start, by anyone.
extern std::size_t allocations;
