#pragma once

#include <string>

#include "core/containers/Dictionary.h"
#include "engine/objects/Component.h"

namespace game {

class LobbyNpc;

// Keeps the NPCs of a field while another stage of its map is played.
class CachedNpcParent : public Component {
public:
    using Npcs = Dictionary<std::string, Ref<LobbyNpc>>; // by the id of their point

    inline static Ref<CachedNpcParent> instance;

    const std::string& fieldId() const { return fieldId_; }
    const Npcs& npcs() const { return npcs_; }
    void SetDic(std::string fieldId, Npcs npcs) {
        fieldId_ = std::move(fieldId);
        npcs_ = std::move(npcs);
    }

private:
    std::string fieldId_;
    Npcs npcs_;
};

} // namespace game
