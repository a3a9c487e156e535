/*
 * Reads and writes scripted dialogs, and tells from the kinds of their steps how they behave on
 * screen. A dialog is an id with a list of steps, each spread over the cells of a line. The same
 * cells method serves both directions, so values kept in another form than their cell are turned
 * to text before the call and parsed back only when reading. DialogTable answers its questions
 * from the loaded steps.
 */
#include "data/texts/DialogTable.h"

#include <algorithm>

#include "core/text/NumberText.h"
#include "core/text/StringExtention.h"
#include "core/text/TextUtil.h"
#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

std::vector<SoundPath> parseVoiceFiles(std::string text) {
    // Line breaks within the cell are dropped, so "a;", a break and "b" give the files a and b.
    std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
    std::vector<SoundPath> files;
    // An empty cell means no files, rather than one with an empty path.
    if (text.empty()) return files;
    for (const std::string_view file : split(text, ';')) files.emplace_back(std::string(file));
    return files;
}

std::string joinVoiceFiles(const std::vector<SoundPath>& files) {
    std::vector<std::string> paths;
    for (const SoundPath& file : files) paths.push_back(file.path());
    return StringExtention::JoinStr(paths, ";");
}

} // namespace

bool DialogData::Step::cells(CSVCells& c) {
    c(talkerL);
    c(tag);
    c(talkerName);
    c(talkerR);
    c(dialogType, DialogType::Left);
    c(msg);
    // Filled beforehand for writing; when reading, the cell's text replaces it and is parsed
    // below.
    std::string seconds = toText(time);
    c(seconds);
    if (c.reading()) tryParse(seconds, time); // 0 for what is no number
    c(waitfor);
    c(btn);
    c(indicate);
    c(fullscreen);
    c(reversehighlight);
    // Goes through text in both directions, as the time does, with the paths joined by semicolons.
    std::string voices = joinVoiceFiles(voicefiles);
    c(voices);
    if (c.reading()) voicefiles = parseVoiceFiles(std::move(voices));
    return !empty();
}

void DialogData::Step::sync(ISynchronizer& s) {
    s.sync("talkerL", talkerL);
    s.sync("tag", tag);
    s.sync("talkerName", talkerName);
    s.sync("talkerR", talkerR);
    s.syncenum("dialogType", dialogType);
    s.sync("msg", msg);
    s.sync("btn", btn);
    s.sync("indicate", indicate);
    s.sync("fullscreen", fullscreen);
    s.sync("reversehighlight", reversehighlight);
    s.sync("time", time);
    s.sync("voicefiles", voicefiles);
}

int32_t DialogData::getVoiceFileCount() const {
    int32_t count = 0;
    for (const Step& step : steps) count += static_cast<int32_t>(step.voicefiles.size());
    return count;
}

void DialogData::SetNation(LanguageType nation) {
    for (Step& step : steps) step.msg.SetNation(nation);
}

bool DialogData::cells(CSVCells& c) {
    c(id);
    if (c.reading()) {
        c.lines(steps); // the first may stand beside the id
    } else {
        c.nextLines(steps);
    }
    return !id.empty();
}

void DialogData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("steps", steps);
}

bool DialogTable::isRightTopDialog(std::string_view dlg) const {
    const DialogData* const dialog = Get(dlg);
    if (!dialog || dialog->steps.empty()) return false;
    // Only the first step decides; later ones may be of another kind. An unknown dialog, or one
    // without steps, gives false above.
    const DialogType type = dialog->steps[0].dialogType;
    return type == DialogType::RightTop || type == DialogType::RightTop_;
}

bool DialogTable::shouldWait(std::span<const std::string> list) const {
    return std::ranges::any_of(list, [&](const std::string& id) {
        const DialogData* const dialog = Get(id);
        // RightTop_ does count as another kind here, though isRightTopDialog accepts it: a dialog
        // that starts with RightTop_ gives true in both. An empty list, or dialogs without steps,
        // give false.
        return !dialog || std::ranges::any_of(dialog->steps, [](const DialogData::Step& step) {
            return step.dialogType != DialogType::RightTop;
        });
    });
}

} // namespace game
