/*
 * Times the loading of the configuration tables from disk. For each table it first writes a file
 * of made-up rows to a temporary folder, filling one record again and again and appending its
 * columns. The timed loop then reads and loads all files, and clears the tables with the clock
 * stopped, so each pass begins empty.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "config/configure.h"
#include "config/table.h"
#include "platform/device/files.h"

namespace {

// As large as the tables of a grown game.
std::size_t RowCount(std::string_view table) {
    if (table == "ItemDef") return 10'000;
    if (table == "LanguageDef") return 5'000;
    if (table == "MonsterPropertyDef") return 3'000;
    if (table == "TaskDef") return 2'000;
    return 100;
}

const char* Cell(std::string_view column) {
    for (const char* text : {"name", "Name", "des", "talk", "explain", "chinese", "english"}) {
        if (column.find(text) != column.npos) return "山中钟碎，稻草人夜里自己走路。";
    }
    return "80000001,500";
}

void LoadAllTables(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "tables_bench/";
    std::filesystem::create_directories(folder);
    std::size_t rows = 0;
    const auto tables = Configure::Tables();
    for (const ResourceBinaryFile* table : tables) {
        const RecordType& type = table->Type();
        std::string bytes;
        const std::shared_ptr<void> record(type.make(), type.destroy);
        for (std::size_t row = 1; row <= RowCount(type.name); ++row, ++rows) {
            for (const Column& column : type.columns) {
                SetCell(column, record.get(), column.kind == ColumnKind::Text ? Cell(column.name) : ToText(row % 100));
            }
            // Comes after the cells, whose numbers repeat every 100 rows: rows 1 and 101 would
            // otherwise share the key 1.
            SetKey(type, record.get(), static_cast<int64_t>(row));
            for (const Column& column : type.columns) WriteColumn(column, record.get(), bytes);
        }
        // The stream is a temporary, so the file is closed by the end of this statement, before
        // the timed loop reads it.
        std::ofstream(folder + type.name) << bytes;
    }
    for (auto _ : state) {
        for (ResourceBinaryFile* table : tables) table->Load(Need(Files::Read(folder + table->Type().name)));
        state.PauseTiming();
        for (ResourceBinaryFile* table : tables) table->Clear();
        state.ResumeTiming();
    }
    state.counters["rows"] = static_cast<double>(rows);
    std::filesystem::remove_all(folder);
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
