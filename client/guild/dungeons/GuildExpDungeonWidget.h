#pragma once

#include <memory>
#include <vector>

#include "client/guild/dungeons/GuildDungeonPage.h"
#include "records/guild/GuildExpDungeonSchema.h"

namespace game {

// The dungeons that a guild opens for its experience, each some times a day.
class GuildExpDungeonWidget : public GuildDungeonPage {
public:
    Ref<Label> tmp_remainCount; // openings that are left today

    void onEnable() override;
    COMPONENT

protected:
    const Refusals& refusals() const override;
    ContentType content() const override { return ContentType::Battle_GuildExpDungeon; }
    std::vector<const FieldData*> fields() const override; // those for the youngest guilds first
    GuildDungeonStatus statusOf(const FieldData& field) const override;
    void load() override;
    void open(const FieldData& field) override;
    void enter(const FieldData& field) override;
    void showMore(const GuildDungeonStatus& status) override;

private:
    using Dungeon = std::shared_ptr<GuildExpDungeonSchema>;

    std::vector<Dungeon> findExpDungeonInfo(const std::string& fieldId) const; // all of today
    Dungeon findAciveExpDungeonInfo(const std::string& fieldId) const;         // or null
    void setInfo(const Dungeon& info); // in place of what was known of that opening

    std::vector<Dungeon> expDungeons_;
};

} // namespace game
