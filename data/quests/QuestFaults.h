#pragma once

#include <string>

namespace game {

class QuestTask;

// What a task names and the tables lack, so that nobody could ever do it. Empty for nothing.
std::string faultOf(const QuestTask& task);

} // namespace game
