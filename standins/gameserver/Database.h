#pragma once

// The server's SQLite file. Values go in and come out as texts, and only through a statement's "?" places. Whatever
// fails throws an `Error`, whose message holds no value.

#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Orvane.h"

struct sqlite3;

namespace Veskar::StandIns {

class Database {
public:
    using Row = std::vector<std::string>;
    using Values = std::initializer_list<std::string_view>;

    /// A new file can be read by its owner only. An empty path: in memory.
    explicit Database(const std::string& path);

    /// One statement.
    std::vector<Row> Run(const char* sql, Values values = {});
    std::optional<Row> FirstRow(const char* sql, Values values = {});
    /// All of `work` or nothing, and no other server writes in between.
    void Transact(const std::function<void()>& work);

private:
    void Check(bool isFine) const;

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _connection;
};

}  // namespace Veskar::StandIns
