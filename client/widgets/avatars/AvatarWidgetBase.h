#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "client/ui/windows/WidgetBase.h"

namespace game {

class AvatarGuildSchema;

// Shows who a character is. It asks for the card itself, and follows what the server sends later.
class AvatarWidgetBase : public WidgetBase {
public:
    ~AvatarWidgetBase() override;

    // The entry for all. The name, if it is known, is there at once. setClear empties the view until the card
    // comes. 0 is nobody. Those of another server are not looked at closer.
    void Set(uint64_t teamId, const std::string& teamName = {}, bool setClear = false,
             bool isSameServerAvatar = true);

    virtual void SetAvatarInfo(const std::shared_ptr<AvatarGuildSchema>& card) = 0; // null: it is deleted
    virtual void ClearAvatarInfo(bool isLoading) = 0;
    virtual void SetTeamName(const std::string& name) = 0; // before the card is there

    uint64_t reqTeamId = 0; // whom it shows
    bool isSameServerAvatar = true;
    COMPONENT

protected:
    std::shared_ptr<AvatarGuildSchema> _info; // what it shows, or null

private:
    void SetReqTeamId(uint64_t teamId, const std::string& teamName);
    void OnRequestCompleted(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card);

    // Tells all views of that character.
    static void OnAvatarInfo(uint64_t teamId, const std::shared_ptr<AvatarGuildSchema>& card);

    static constexpr std::size_t nowhere = static_cast<std::size_t>(-1);
    std::size_t place_ = nowhere; // among those that hear of cards
};

} // namespace game
