#pragma once

#include "core/containers/Maybe.h"
#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A picture that a player has taken or chosen.
class PhotoSchema : public SchemaBase {
public:
    List<uint8_t> photo; // an image file

protected:
    void doSync(ISynchronizer& s) override { s.syncbytes("photo", photo); }
};

} // namespace game
