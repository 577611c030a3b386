#pragma once
#include <string>

namespace Tavik {

// The row, written as JSON, with members added or replaced.
std::string changed(const char* row, const char* changes);

}
