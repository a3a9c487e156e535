#pragma once

#include <cstdint>
#include <functional>

#include "client/ui/windows/Parts.h"

namespace game {

class CastleBattleBidDetail;
class CastleBattleData;
class GuildSimpleInfoWidget;

// A castle to choose.
class GuildCastleWidget : public Component {
public:
    Ref<SceneObject> selected, objLockIcon;
    Ref<Image> img;
    Ref<Label> tmp_NameTxt, tmp_OwnerName;

    void setInfo(const CastleBattleData& castle, bool isSelected, std::function<void()> chosen);
    COMPONENT
};

// A guild that wants a castle, or has it.
class GuildCastleParticipantItem : public Component {
public:
    Ref<SceneObject> objWaiting; // a place that is still free
    Ref<GuildSimpleInfoWidget> guild;
    Ref<SceneObject> objOwnerMark, objBidInfo, objBgMyGuild;
    Ref<Label> tmp_bid;

    // The bid may be null. Free places are there only as long as guilds may bid.
    void Set(const CastleBattleBidDetail* bid, int32_t place, bool bidding, bool isOwner);
    COMPONENT
};

} // namespace game
