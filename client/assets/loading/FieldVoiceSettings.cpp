/*
 * Looks up a field's voice bundle by a linear search of the authored list, so the first entry wins
 * when a field id occurs twice.
 */
#include "client/assets/loading/FieldVoiceSettings.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(FieldVoiceSettings::FieldVoice, fieldId, voiceBundle)
AUTHORED_RECORD(FieldVoiceSettings, fieldVoices)

std::string FieldVoiceSettings::FindVoiceBundle(std::string_view fieldId) const {
    const auto found = std::ranges::find(fieldVoices, fieldId, &FieldVoice::fieldId);
    return found == fieldVoices.end() ? "" : found->voiceBundle;
}

} // namespace game
