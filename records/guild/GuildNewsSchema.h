#pragma once

#include <memory>
#include <string>

#include "records/base/GuildUniqueElementSchemaBase.h"
#include "records/guild/GuildNewsType.h"

namespace game {

// A line of a guild's news.
class GuildNewsSchema : public GuildUniqueElementSchemaBase {
public:
    GuildNewsType type = GuildNewsType::Create;
    uint64_t idArg = 0; // of a character, a guild or something else
    std::string strArg; // a name
    int32_t narg0 = 0;
    int32_t narg1 = 0;
    uint32_t time = 0; // USec

    // A new line, of this moment.
    static std::shared_ptr<GuildNewsSchema> create(uint64_t guildId, GuildNewsType type, uint64_t idArg,
                                                   int32_t narg0, int32_t narg1, std::string strArg);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
