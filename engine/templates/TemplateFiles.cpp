#include "engine/templates/TemplateFiles.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"

namespace game {

static std::vector<TemplateFiles*>& all() {
    static auto* all = new std::vector<TemplateFiles*>;
    return *all;
}

TemplateFiles::TemplateFiles() {
    all().push_back(this);
}
TemplateFiles::~TemplateFiles() {
    std::erase(all(), this);
}

std::string TemplateFiles::keyOf(std::string_view path) {
    const std::size_t name = path.rfind('/') + 1;
    return toLower(path.substr(0, path.find('.', name)));
}

void TemplateFiles::add(std::string_view path, std::string text) {
    files_[keyOf(path)] = {{}, std::move(text), nullptr};
}

void TemplateFiles::addFolder(const std::filesystem::path& folder) {
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder)) {
        if (!each.is_regular_file() || each.path().extension() != ".txt") continue;
        const std::string path = each.path().lexically_relative(folder).generic_string();
        files_[keyOf(path)] = {each.path(), {}, nullptr};
    }
}

TemplateFiles::File* TemplateFiles::findFile(std::string_view path) {
    const std::string key = keyOf(path);
    for (TemplateFiles* each : all() | std::views::reverse) {
        const auto at = each->files_.find(key);
        if (at != each->files_.end()) return &at->second;
    }
    return nullptr;
}

bool TemplateFiles::has(std::string_view path) {
    return findFile(path) != nullptr;
}

std::shared_ptr<const TemplateText> TemplateFiles::find(std::string_view path) {
    File* file = findFile(path);
    if (file && !file->read) {
        const bool isHere = file->path.empty();
        try {
            file->read = std::make_shared<TemplateText>(isHere ? file->text : FileUtil::readText(file->path));
        } catch (const FormatException& e) {
            throw FormatException(format("{0}, {1}", path, e.what()));
        }
    }
    return file ? file->read : nullptr;
}

std::vector<std::string> TemplateFiles::paths() {
    std::set<std::string> paths;
    for (const TemplateFiles* each : all()) {
        for (const auto& [path, file] : each->files_) paths.insert(path);
    }
    return {paths.begin(), paths.end()};
}

} // namespace game
