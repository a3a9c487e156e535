#pragma once

#include "battle/skills/SkillTarget.h"
#include "battle/world/NavPath.h"
#include "core/math/Vector3.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// Makes a unit walk by the server's path, up to a distance from its target. The request, which only servers
// use, has target and path the other way round.
class MoveToTarget : public NetMsgBase {
public:
    class Notify;

    uint64_t monsterUid = 0;
    Vector3 pos;
    SkillTarget target;
    std::shared_ptr<NavPath> path;
    float moveToDist = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("pos", pos);
        s.sync("target", target);
        s.sync("path", path);
        s.sync("moveToDist", moveToDist);
    }
};

class MoveToTarget::Notify : public NetMsgResult {
public:
    uint64_t monsterUid = 0;
    Vector3 pos;
    std::shared_ptr<NavPath> path;
    SkillTarget target;
    float moveToDist = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("monsterUid", monsterUid);
        s.sync("pos", pos);
        s.sync("path", path);
        s.sync("target", target);
        s.sync("moveToDist", moveToDist);
    }
};

} // namespace game::NetMsg
