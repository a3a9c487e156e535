#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class GuildListItemWidget;
class GuildSchema;
class GuildUnionSchema;

// A request for a union with another guild, and what a leader of the player's guild can do about it.
class GuildUnionItemWidget : public Component {
public:
    Ref<GuildListItemWidget> guild; // the other one
    Ref<Button> btnComplete, btnReject, btnCancel, btnDestroy;

    void Set(const std::shared_ptr<GuildSchema>& info, int32_t memberNum,
             const std::shared_ptr<GuildUnionSchema>& unionOfBoth);
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<GuildSchema> info_;
    std::shared_ptr<GuildUnionSchema> union_;
};

} // namespace game
