#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"

namespace game {

// Finds the asset bundle that belongs to the beginning of a path. Letter case does not count.
class BundleNameTree {
public:
    // What one more character of a path leads to.
    struct BundleNameTreeNode {
        std::map<char, std::unique_ptr<BundleNameTreeNode>> checkDic; // by the next character, lower-cased
        std::string prefix;                                           // as it was registered
        Text bundleName; // present when a registered prefix ends here

        bool checkEnd() const { return bundleName.present(); }
    };

    // Logs an error when the prefix already has another bundle; the new one then holds.
    void AddBundleName(std::string_view prefix, std::string_view bundleName);

    // The shortest registered prefix that the path continues with '/', or null.
    const BundleNameTreeNode* FindBundleName(std::string_view path) const;

    // The child for the character, made when there is none.
    static BundleNameTreeNode& AddChildNode(BundleNameTreeNode& parent, char ch);

private:
    BundleNameTreeNode bundleNamesRoot_;
};

} // namespace game
