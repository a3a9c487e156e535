#pragma once

#include <functional>
#include <string>

namespace game {

// Gives what is logged as an error meanwhile, a line for each.
std::string faultsOf(const std::function<void()>& work);

// Warns of pictures and sounds that the tables name meanwhile and that nobody has made.
void warnOfAbsentAssets(const std::function<void()>& readTables);

// Logs an error for what the tables name and the client's texts or models lack, and for texts that cannot be
// read or stand twice. For tables that are all loaded; texts are read from their sources.
void nameContentFaults();

} // namespace game
