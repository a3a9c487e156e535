#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "core/generic/Type.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/loading/LoaderBase.h"

namespace game {

// How a table with texts in one language gets in and out. The client reads a binary file of its language;
// where these are made, the table comes from source files that have all languages.
class ILocalDataLoader : public Data::ILoader {
public:
    // The asset folders of the sources and of the binary files: "localdata", "cab_binlocaldata".
    virtual std::string bundlename() const = 0;
    std::string binbundlename() const { return "cab_bin" + bundlename(); }
    std::string binTableFolder() const { return "CustomAssetBundles/bin" + bundlename(); }
    // "DialogTable_korean.bin"
    std::string MakeBinFileName(LanguageType flag) const;

    // The table from its binary file. Throws when the bytes are none.
    std::unique_ptr<ITableBase> LoadDataFromAssetBundle(LanguageType flag,
                                                        std::span<const uint8_t> buf) const;

    // The table from its source files, in one language or in each of several.
    std::unique_ptr<ITableBase> LoadFromRawFiles(LanguageType flag);
    std::map<LanguageType, std::unique_ptr<ITableBase>> LoadFromRawFiles(std::span<const LanguageType> flags);
    // Adds the rows of a source text to a table, in place of those with the same keys.
    ITableBase& UpdateFromRawText(ITableBase& tbl, const std::string& csvPath, std::string csvText) const;

    LanguageType nation() const { return nation_; }          // that it made from source files last
    std::unique_ptr<ITableBase> loadFromRawFiles() override; // in that language
    std::string calcHash() const override;
    Text saveRawData(const ITableBase& table, const std::string& tableName) const override;

protected:
    std::string srcFolder() const { return "CustomAssetBundles/" + bundlename(); }

private:
    using Rows = std::vector<std::unique_ptr<CSVTableData>>;
    virtual Rows readRows(const std::string& csvPath, std::string csvText) const = 0;

    LanguageType nation_ = LanguageType::None;
};

// RawData is what the source files are read into: the table's row, unless that is made of several of them.
template <class Table, class RawData = typename Table::Row>
class LocalDataLoader : public Data::LoaderBase<Table, typename Table::Row, ILocalDataLoader> {
public:
    LocalDataLoader() : Base(Type::named(typeid(Table)).name) {}

    std::string bundlename() const override { return "localdata"; }
    std::vector<std::string> files() const override { return {this->name() + ".csv"}; }
    std::string calcHash() const override { return ILocalDataLoader::calcHash(); }

private:
    using Base = Data::LoaderBase<Table, typename Table::Row, ILocalDataLoader>;

    std::vector<std::unique_ptr<CSVTableData>> readRows(const std::string& csvPath,
                                                        std::string csvText) const override {
        CSVTableMultiLine<RawData> rows(csvPath, std::move(csvText), Data::onException);
        return {std::make_move_iterator(rows.Datas.begin()), std::make_move_iterator(rows.Datas.end())};
    }
};

} // namespace game
