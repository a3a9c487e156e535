/*
 * Turns text arguments into cheat requests and sends them without waiting for a result. An
 * argument that is missing where at() reads it throws before anything is sent.
 */
#include "client/tools/console/MenuOnlyCommands.h"

#include "client/net/NetMsgExtension.h"
#include "client/tools/console/CommandTools.h"
#include "core/text/NumberText.h"
#include "messages/achievements/Achievements.h"
#include "messages/battle/BattleCheats.h"

namespace game {

std::string InfTowerSpawnMonsterCommand::Execute(const CommandArgs& args) {
    NetMsg::CheatInfTowerSpawnMonster request;
    request.groupId = parse<int32_t>(args.at(0));
    request.raceType = RaceType::create(args.at(1));
    request.level = parse<int32_t>(args.at(2));
    request.count = parse<int32_t>(args.at(3));
    // Throws when there is no hero, so then no request goes out either.
    request.pos = CommandTools::placeBeforeHero();
    NetMsgExtension::Request(request);
    return "req sent";
}

std::string AchievementCommand::Execute(const CommandArgs& args) {
    // Without arguments the answer is the usage text, where at(0) would have thrown.
    if (args.empty()) return "<USAGE> " + usage();
    NetMsg::CheatAchievement request;
    request.achievementId = parse<int32_t>(args[0]);
    NetMsgExtension::Request(request);
    return "";
}

} // namespace game
