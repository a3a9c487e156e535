#pragma once

// What a source needs that makes the loaders and accessors of tables in Tables.inc. The build writes these
// sources, one for each folder with tables (cmake/TableLoaders.cmake).

#include "data/loading/CsvFolderLoader.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/FieldLoader.h"
#include "data/loading/JsonListLoader.h"
#include "data/loading/JsonLoader.h"

#define TABLE(Table, Kind, ...)                                                        \
    std::unique_ptr<Data::ILoader> make##Table##Loader() {                             \
        return std::make_unique<Data::Kind<Table>>(#Table __VA_OPT__(, ) __VA_ARGS__); \
    }                                                                                  \
    const Table* Data::Table() {                                                       \
        return GetTable<game::Table>();                                                \
    }
