#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/field/points/NpcPointData.h"
#include "engine/animation/Timeline.h"
#include "engine/objects/SceneObject.h"

namespace game {

// What the author of a stage has set for one of its NPCs. Its object has the name of that NPC's point.
class FieldSettingNpc : public Component {
public:
    // What the NPC does in a task of a quest.
    struct NpcOperSeq {
        int32_t questId = 0, taskIdx = 0;
        std::string seq, afterIdleSeq;
        bool moveOnTaskComplete = false; // then it walks away for good

        void authored(Authored& fields);
    };

    std::shared_ptr<NpcPointData> npcPoint; // null for what the field's row says
    Ref<FieldSettingNpc> parentNpc;         // whose place it takes while it is there
    std::string idleSeq;                    // empty for that of all
    std::string operateSeq;                 // of a hero who visits it, or empty
    float operateTime = 0;                  // seconds of a visit, 0 for the length of onBeginPds
    std::vector<NpcOperSeq> npcOperSeqs;
    std::vector<Ref<Timeline>> onBeginPds, onCompletePds; // of a visit
    std::vector<Ref<SceneObject>> onBeginEffects, onCompleteEffects;
    TexturePath shopIconImage;
    std::string idleChatBalloon;     // what it says to those who pass: a row of NpcChatBalloonTable
    std::string taskCompleteBalloon; // at the end of a task: a text of "dialogmessage"
    StoreMenuCategory shopCategory = StoreMenuCategory::None;
    std::string shopDialogId;

    // For a copy of that point.
    static FieldSettingNpc* create(SceneObject* parent, const NpcPointData& point);

    bool hasBalloonText() const { return !idleChatBalloon.empty() || !taskCompleteBalloon.empty(); }
    bool hasExtras() const; // a visit plays something in the scene

    float startVisit(); // gives its seconds
    void stopVisit();
    void completeVisit();
    COMPONENT
};

} // namespace game
