/*
 * Plays voices on fixed groups of players: normal and skill voices take turns within theirs, while
 * a dialogue's player depends on its type. Except for the tool calls, clips come through
 * findVoice, which gives none when voices are not wanted or not downloaded. Dialogue steps with
 * sound switch the mixer to QuestTalk, and tempQuestVoiceCount_ holds it there until as many steps
 * have ended.
 */
#include "client/app/options/OptionManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/VoicePlayer.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/loading/AssetLoader.h"
#include "core/assets/AssetGroupDefinition.h"
#include "data/framework/Data.h"
#include "data/presentation/VoiceClipVolumeTable.h"
#include "data/texts/DialogTable.h"
#include "engine/animation/Timeline.h"

namespace game {

bool SoundPlayer::mayPlayVoice() {
    return Instance && OptionManager::options.voice.get() != 0 &&
           AssetDownloadOption{ClientSaveData::AssetDownloadOption.get()} ==
               AssetDownloadOption::FullWithVoice;
}
AudioClip* SoundPlayer::findVoice(const SoundPath& filePath) {
    // A clip also proves that Instance exists, which is why callers use it without a check of
    // their own once they have one.
    return mayPlayVoice() ? AssetLoader::LoadAudio(filePath) : nullptr;
}

void SoundPlayer::updateVoiceVolume() {
    std::vector<Ref<VoicePlayer>> all{voiceNpcBool_};
    for (const auto* list : {&voiceQuestList_, &voiceSkillList_, &voiceNormalList_}) {
        all.insert(all.end(), list->begin(), list->end());
    }
    for (const auto& each : all) {
        each->Mute(muteVoice_);
        each->setVolume(SoundVoiceVolume());
    }
    // Always reckoned from the saved volume and not from the present one, so repeated updates do
    // not add up: 0.6 with voices at 0.5 gives 0.3, and 0.6 again when they return to 1.
    if (timeline_) timeline_->volume = timelineVolume_ * SoundVoiceVolume();
}

// --- Of heroes, skills and NPCs ---

void SoundPlayer::PlayNomalVoice(const SoundPath& filePath, bool usePrev, float delay) {
    AudioClip* const clip = findVoice(filePath);
    if (!clip) return;
    std::size_t& at = Instance->lastNormalOutputPos_;
    // Moves on before playing, so the position names the voice used last and usePrev can take it
    // again. From 0 with five voices, new ones go to 1, 2, 3, 4, 0.
    if (!usePrev) at = (at + 1) % Instance->voiceNormalList_.size();
    Instance->voiceNormalList_[at]->Play(clip, false, 1, delay);
}

VoicePlayer* SoundPlayer::normalVoice(int32_t playerPos) {
    // Lets callers pass on the -1 of PlayNomalVoiceByTool, which finds no voice.
    const bool isThere = Instance && playerPos >= 0 && playerPos < std::ssize(Instance->voiceNormalList_);
    return isThere ? Instance->voiceNormalList_[playerPos].get() : nullptr;
}
int32_t SoundPlayer::PlayNomalVoiceByTool(const SoundPath& filePath, float changeVolume) {
    AudioClip* const clip = Instance ? AssetLoader::LoadAudio(filePath) : nullptr;
    if (!clip) return -1;
    std::size_t& at = Instance->lastNormalOutputPos_;
    // Shares its position with PlayNomalVoice. The number returned names a player and not a piece:
    // after five further new voices it stands for another one.
    at = (at + 1) % Instance->voiceNormalList_.size();
    Instance->voiceNormalList_[at]->Play(clip, false, changeVolume, 0);
    return static_cast<int32_t>(at);
}
void SoundPlayer::StopNormalVoiceByTool(int32_t playerPos) {
    if (VoicePlayer* const voice = normalVoice(playerPos)) voice->Stop();
}
bool SoundPlayer::isNormalVoicePlayingByTool(int32_t playerPos) {
    const VoicePlayer* const voice = normalVoice(playerPos);
    return voice && voice->isPlay();
}

void SoundPlayer::PlaySkillVoice(const SoundPath& filePath) {
    AudioClip* const clip = findVoice(filePath);
    if (!clip) return;
    std::size_t& at = Instance->lastSkillOutputPos_;
    Instance->voiceSkillList_[at]->Play(clip, false, 1, 0);
    // Here the position names the next voice, since it moves on after playing; the first goes to
    // 0, and the sixth to 0 again.
    at = (at + 1) % Instance->voiceSkillList_.size();
}
float SoundPlayer::PlayNpcBoolVoice(const SoundPath& filePath) {
    AudioClip* const clip = findVoice(filePath);
    if (!clip) return 0;
    Instance->voiceNpcBool_->Play(clip, false, 1, 0);
    return clip->length();
}

// --- Of dialogues ---

VoicePlayer& SoundPlayer::questPlayer(DialogType eType) const {
    const bool isAbove = eType == DialogType::RightTop || eType == DialogType::RightTop_;
    // Balloons, the upper right and all other types have a player each, so they do not take it
    // from one another.
    return *voiceQuestList_[eType == DialogType::Balloon ? 2 : isAbove ? 1 : 0];
}

float SoundPlayer::PlayVoice(const SoundPath& filePath, DialogType eType, bool attach) {
    AudioClip* const clip = findVoice(filePath);
    if (!clip) return 0;
    const VoiceClipVolumeTable* const table = Data::VoiceClipVolumeTable();
    const VoiceClipVolumeData* const row = table ? table->Get(filePath.assetname()) : nullptr;
    // The table holds percent: 80 gives 0.8. A clip without a row plays at 1.
    const float volume = row ? static_cast<float>(row->clipVolume) / 100 : 1;
    Instance->questPlayer(eType).Play(clip, attach, volume, 0);
    return clip->length();
}

float SoundPlayer::PlayQuestVoice(const std::vector<SoundPath>& fileList, DialogType eType) {
    float length = 0;
    // A file joins the queue only once something before it is heard. Lengths of 0, 2 and 3 attach
    // just the third and add up to 5.
    for (const SoundPath& each : fileList) length += PlayVoice(each, eType, length > 0);
    // Counted once for a step, however many files it has, and not at all for a silent one.
    if (length > 0) Instance->enterQuestTalk();
    return length;
}

void SoundPlayer::enterQuestTalk() {
    mixer_->change("QuestTalk", 0);
    ++tempQuestVoiceCount_;
}
void SoundPlayer::exitQuestTalk() {
    mixer_->change("Normal", 0.1f);
    // Set to 0 because an end without a beginning has brought it to -1, and the next step must
    // start from 1.
    tempQuestVoiceCount_ = 0;
}
void SoundPlayer::EndQuestStep() {
    // With two steps open, the first end leaves 1 and the mixer stays as it is; the second brings
    // back Normal.
    if (Instance && --Instance->tempQuestVoiceCount_ <= 0) Instance->exitQuestTalk();
}
void SoundPlayer::StopCurVoice(DialogType eType) {
    if (!Instance) return;
    Instance->questPlayer(eType).Stop();
    // Stopping already ends the step. Calling EndQuestStep for it as well would end another open
    // step too early.
    EndQuestStep();
}
void SoundPlayer::StopVoiceAll() {
    if (!Instance) return;
    for (const auto* list : {&Instance->voiceQuestList_, &Instance->voiceNormalList_}) {
        for (const auto& each : *list) each->Stop();
    }
    Instance->exitQuestTalk();
}

} // namespace game
