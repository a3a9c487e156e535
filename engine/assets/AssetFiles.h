#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Some files by name, as they lie in a folder or a bundle. Any thread may read them. Names have slashes;
// their letter case does not count.
class AssetFiles {
public:
    virtual ~AssetFiles() = default;

    // In lower case, in alphabetical order.
    const std::vector<std::string>& names() const { return names_; }
    // Those in a folder, also further below.
    std::span<const std::string> namesBelow(std::string_view folder) const;
    // The file that a path means, null for none. It must have one of the extensions, which the path may leave
    // out.
    const std::string* find(std::string_view path, std::span<const std::string_view> extensions) const;

    // Throws when there is no such file, or when it is damaged.
    std::vector<uint8_t> read(std::string_view name) const;

protected:
    AssetFiles() = default;
    // In any order; the number in it is how `readFile` knows a file.
    void setNames(const std::vector<std::string>& names);
    virtual std::vector<uint8_t> readFile(std::size_t number) const = 0;

private:
    std::vector<std::string> names_;
    std::vector<std::size_t> numbers_; // of the names
};

} // namespace game
