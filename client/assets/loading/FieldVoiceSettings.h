#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"

namespace game {

// The voices that belong to fields: editions may download them with the map.
class FieldVoiceSettings : public DataAssetBase<FieldVoiceSettings> {
public:
    struct FieldVoice {
        std::string fieldId, voiceBundle;
        void authored(Authored& fields);
    };
    std::vector<FieldVoice> fieldVoices;

    std::string FindVoiceBundle(std::string_view fieldId) const; // empty for none
    void authored(Authored& fields);
};

} // namespace game
