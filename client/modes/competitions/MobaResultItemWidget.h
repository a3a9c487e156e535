#pragma once

#include <cstdint>
#include <string>

#include "client/modes/RankingWidget.h"
#include "data/quests/ContentType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class AvatarWidget;

// How a match has ended for one of its players: a row of the lists that tell it.
class MobaResultItemWidget : public Component {
public:
    static constexpr int32_t notCounted = INT32_MIN; // in this kind of match
    struct ResultData {
        uint64_t uid = 0; // the character
        int32_t kill = notCounted, death = notCounted, point = notCounted;
        double damage = 0;          // that it has done
        double damageMax = 0;       // the most that anybody has
        int32_t index = notCounted; // its place from 0, -1 for none
        // The ready-made character that it has played, of those of the match; empty for its own.
        ContentType contentType = ContentType::None;
        std::string presetId;

        float DamageRate() const { return damageMax > 0 ? static_cast<float>(damage / damageMax) : 0; }
    };

    Ref<SceneObject> bgIsMe; // behind the player's own row
    Ref<RankingWidget> rank;
    Ref<Label> tmpKill, tmpDeath, tmpPoint, tmpDamage;
    Ref<AvatarWidget> avatar;
    Ref<Slider> damage;            // a part of the most
    Ref<Image> imgSelectClassIcon; // of that ready-made character; hidden without one
    Ref<Label> tmpSelectClassName; // its name, in the same way

    void SetData(const ResultData& data);
    // Both are hidden without that ready-made character.
    static void SetPreset(ContentType contentType, const std::string& presetId, Image& icon, Label& name);
    COMPONENT
};

} // namespace game
