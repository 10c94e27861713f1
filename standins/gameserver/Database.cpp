/*
 * Runs SQL over one SQLite connection that it owns. Run prepares, binds, steps and copies the rows
 * out; FirstRow and Transact build on it. Check reads the connection's latest error, so it must
 * directly follow the call it judges.
 */
#include "standins/gameserver/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Veskar::StandIns {
namespace {

constexpr int k_busyMilliseconds = 3000;

/// SQLite itself would let everybody read it.
void MakePrivateFile(const std::string& path) {
    // O_EXCL leaves an existing file alone; a new, empty one is a valid database to SQLite.
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file >= 0) close(file);
}

}  // namespace

Database::Database(const std::string& path) : _connection(nullptr, sqlite3_close) {
    if (!path.empty()) MakePrivateFile(path);
    sqlite3* connection = nullptr;
    const int result = sqlite3_open(path.empty() ? ":memory:" : path.c_str(), &connection);
    // SQLite can return a handle even when opening fails. It is owned before the check, which
    // needs it for the message and may throw.
    _connection.reset(connection);
    Check(result == SQLITE_OK);
    sqlite3_busy_timeout(connection, k_busyMilliseconds);
}

std::vector<Database::Row> Database::Run(const char* sql, Values values) {
    sqlite3_stmt* statement = nullptr;
    Check(sqlite3_prepare_v2(_connection.get(), sql, -1, &statement, nullptr) == SQLITE_OK);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(statement, sqlite3_finalize);

    int place = 0;
    for (const std::string_view value : values) {
        // An empty view may hold a null pointer, which SQLite would bind as NULL.
        const char* text = value.empty() ? "" : value.data();
        Check(sqlite3_bind_text64(statement, ++place, text, value.size(), SQLITE_STATIC, SQLITE_UTF8) == SQLITE_OK);
    }

    std::vector<Row> rows;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            // Must come before the byte count, as it may convert the value to text.
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            row.emplace_back(text ? text : "", sqlite3_column_bytes(statement, column));
        }
    }
    Check(result == SQLITE_DONE);
    return rows;
}

std::optional<Database::Row> Database::FirstRow(const char* sql, Values values) {
    std::vector<Row> rows = Run(sql, values);
    if (rows.empty()) return std::nullopt;
    return std::move(rows.front());
}

void Database::Transact(const std::function<void()>& work) {
    // Takes the write lock at once. Transactions do not nest, so `work` must not call Transact.
    Run("BEGIN IMMEDIATE");
    try {
        work();
        Run("COMMIT");
    } catch (...) {
        // Not through Run, which could throw and hide the first error.
        sqlite3_exec(_connection.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

void Database::Check(bool isFine) const {
    if (!isFine) throw Error(std::string("The server's database: ") + sqlite3_errmsg(_connection.get()));
}

}  // namespace Veskar::StandIns
