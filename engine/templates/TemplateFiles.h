#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/templates/TemplateText.h"

namespace game {

// Template files of the program or of one bundle. Templates finds them for as long as this lives, those of
// the youngest first. Paths compare without letter case and extension.
class TemplateFiles {
public:
    TemplateFiles();
    ~TemplateFiles();
    TemplateFiles(const TemplateFiles&) = delete;

    // Takes the place of one with that path.
    void add(std::string_view path, std::string text);
    // All text files below a folder. Each is read when it is first needed.
    void addFolder(const std::filesystem::path& folder);
    void clear() { files_.clear(); }

    // None when nobody has such a file. Throws FormatException for a faulty one.
    static std::shared_ptr<const TemplateText> find(std::string_view path);
    static bool has(std::string_view path);
    static std::vector<std::string> paths(); // of all, in order and in small letters

    static std::string keyOf(std::string_view path);

private:
    struct File {
        std::filesystem::path path; // empty: the text is here
        std::string text;
        std::shared_ptr<const TemplateText> read;
    };
    static File* findFile(std::string_view path);

    std::map<std::string, File> files_;
};

} // namespace game
