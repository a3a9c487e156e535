/*
 * Declares the window that loads and lists one member's donations, and the row for a single
 * donation; callers use the static open, which sets the member before it opens the window.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"

namespace game {

class GuildDonateHistory;
class GuildMemberInfo;
class GuildMemberItemWidget;

// What one member has given to the guild.
class GuildMemberDonateHistoryWidget : public ModalWindow {
public:
    Ref<GuildMemberItemWidget> info;
    Ref<SmartGrid> grid;
    Ref<SceneObject> loading; // until the answer is there
    Ref<Button> Btn_Close;

    static void open(const std::shared_ptr<GuildMemberInfo>& member);

    // Each call drops the old rows and sends a new request.
    void Set(const std::shared_ptr<GuildMemberInfo>& member);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<GuildMemberInfo> member_;
    // Empty while loading and after a failure.
    List<std::shared_ptr<GuildDonateHistory>> histories_;
    // Decides whether the loading mark or the grid is visible.
    bool loading_ = false;
};

class GuildMemberDonateHistoryItem : public Component {
public:
    Ref<Label> text, time;

    void Set(const GuildDonateHistory& history);
    COMPONENT
};

} // namespace game
