#pragma once

#include "core/containers/Maybe.h"
#include "records/base/SchemaBase.h"

namespace game {

// A message from one character to another. Both are known by name.
class WhisperScheme : public SchemaBase {
public:
    Text receiver;
    Text sender;
    Text senderPhoto;
    Text msg;

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
