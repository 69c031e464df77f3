// Packs the rows of the sample world into the record files that the client reads.
//     pack OUT FOLDER…          joins the rows of each table from all its *.tsv files below the folders
//     pack --show ItemDef.bytes  prints a record file as rows
//     pack --columns             prints every table with its columns
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

#include "config/configure.h"
#include "config/table.h"

namespace fs = std::filesystem;

namespace {

// Counts the faults of the whole run. Work goes on after most of them, so that one run tells as
// many as it can; Pack looks at the count before it writes, and main turns it into exit status 1.
int errors = 0;

void Refuse(const fs::path& file, std::size_t line, const std::string& what) {
    std::cerr << file.string() << ":" << line << ": error: " << what << "\n";
    ++errors;
}

std::string ReadAll(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Leaves a file with the same bytes untouched, so its modification time changes only with its
// content. The flush comes before the test because a write may stay in the stream's buffer, and
// the destructor would not report its failure.
void WriteIfChanged(const fs::path& file, const std::string& bytes) {
    if (fs::exists(file) && ReadAll(file) == bytes) return;
    if (!std::ofstream(file, std::ios::binary).write(bytes.data(), bytes.size()).flush()) {
        std::cerr << file.string() << ": cannot be written\n";
        ++errors;
    }
}

// What has been gathered for one table. It lives across all files and folders, so a key that comes
// again in another file is found too.
struct Packed {
    const RecordType* type;
    std::string bytes;
    std::map<int64_t, std::string> places;  // of each key, to name the first when a second comes
};

// The first line that isn't empty names the columns, and a fault there gives up the file, as no
// cell could be assigned. A fault in a later row is told and the next row is read.
void AddRows(Packed& table, const fs::path& file) {
    const RecordType& type = *table.type;
    const auto lines = Split(ReadAll(file), '\n');
    std::vector<const Column*> columns;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        std::string_view line = lines[i];
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty()) continue;
        const auto cells = Split(line, '\t');
        if (columns.empty()) {
            for (const std::string& name : cells) {
                // The columns may stand in any order, and all but the key may be missing. Pointers
                // into type.columns are kept, so the check for a second one compares addresses.
                const auto found = std::find_if(type.columns.begin(), type.columns.end(),
                                                [&](const Column& column) { return column.name == name; });
                if (found == type.columns.end())
                    return Refuse(file, i + 1, Format("{0} has no column {1}", type.name, name));
                if (std::count(columns.begin(), columns.end(), &*found))
                    return Refuse(file, i + 1, name + " stands twice");
                columns.push_back(&*found);
            }
            if (columns[0] != &type.columns[0]) {
                return Refuse(file, i + 1, Format("the first column is not the key {0}", type.columns[0].name));
            }
            continue;
        }
        if (cells.size() != columns.size()) {
            Refuse(file, i + 1, Format("{0} cells under {1} columns", cells.size(), columns.size()));
            continue;
        }
        // The record's type is known only at run time, hence a void pointer with the type's own
        // destroy.
        const std::unique_ptr<void, void (*)(void*)> record(type.make(), type.destroy);
        for (std::size_t c = 0; c < cells.size(); ++c) {
            // An empty key is refused here without asking SetCell; whether another column may be
            // empty is left to SetCell.
            const bool isEmptyKey = c == 0 && cells[c].empty();
            if (isEmptyKey || !SetCell(*columns[c], record.get(), cells[c])) {
                Refuse(file, i + 1, Format("{0}: \"{1}\" does not fit the column", columns[c]->name, cells[c]));
            }
        }
        const auto place = Format("{0}:{1}", file.string(), i + 1);
        // emplace keeps the entry that is there already, so first names the earlier row.
        const auto [first, isNew] = table.places.emplace(KeyOf(type, record.get()), place);
        if (!isNew) Refuse(file, i + 1, Format("key {0} stands in {1} already", first->first, first->second));
        // Writes in the order of the type, not of the file, and also the columns that the file
        // left out, as the bytes carry no names. A refused row gets here as well, but then Pack
        // writes nothing.
        for (const Column& column : type.columns) WriteColumn(column, record.get(), table.bytes);
    }
}

void Pack(const fs::path& out, std::span<char*> folders) {
    std::map<std::string, Packed> tables;
    // Each table gets its entry before any file is read, so one without rows still yields an empty
    // record file.
    for (const ResourceBinaryFile* table : Configure::Tables()) tables[table->Type().name].type = &table->Type();
    for (const char* folder : folders) {
        std::set<fs::path> files;  // in the order of their names on every machine
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() == ".tsv") files.insert(entry.path());
        }
        for (const fs::path& file : files) {
            // The file's name alone chooses the table: a/ItemDef.tsv and b/ItemDef.tsv both add to
            // ItemDef, in the order of the folders.
            const auto table = tables.find(file.stem().string());
            if (table == tables.end())
                Refuse(file, 1, "there is no such table");
            else
                AddRows(table->second, file);
        }
    }
    // One fault anywhere holds back all tables, so the output never mixes new and old ones.
    if (errors) return;
    fs::create_directories(out);
    for (const auto& [name, table] : tables) WriteIfChanged(out / (name + ".bytes"), table.bytes);
}

void Show(const fs::path& file) {
    for (const ResourceBinaryFile* table : Configure::Tables()) {
        const RecordType& type = table->Type();
        if (type.name != file.stem()) continue;
        const auto line = [&](const auto& text) {
            std::vector<std::string> cells;
            for (const Column& column : type.columns) cells.push_back(text(column));
            std::cout << Join(cells, "\t") << "\n";
        };
        line([](const Column& column) { return column.name; });
        const std::string all = ReadAll(file);
        // ReadColumn takes what it has read off the front of bytes, so the loop ends when a record
        // ends exactly with the file. Otherwise the rows before the broken one are already
        // printed.
        for (std::string_view bytes = all; !bytes.empty();) {
            const std::unique_ptr<void, void (*)(void*)> record(type.make(), type.destroy);
            for (const Column& column : type.columns) {
                if (ReadColumn(column, record.get(), bytes)) continue;
                std::cerr << file.string() << ": ends within " << column.name << "\n";
                ++errors;
                return;
            }
            line([&](const Column& column) { return CellText(column, record.get()); });
        }
        return;
    }
    std::cerr << file.string() << ": there is no such table\n";
    ++errors;
}

void ShowColumns() {
    // Indexed by the number of column.kind, so the order must stay that of its enumeration.
    static constexpr const char* kKinds[] = {"int16", "int32", "int64", "float32", "string"};
    for (const ResourceBinaryFile* table : Configure::Tables()) {
        std::cout << table->Type().name << "\n";
        for (const Column& column : table->Type().columns) {
            std::cout << "  " << kKinds[static_cast<int>(column.kind)] << " " << column.name << "\n";
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    // A first argument with a dash is never taken as OUT, so a mistyped option ends in the usage
    // text with status 2 and creates no folder.
    const std::string_view first = count > 1 ? arguments[1] : "";
    if (first == "--columns" && count == 2)
        ShowColumns();
    else if (first == "--show" && count == 3)
        Show(arguments[2]);
    else if (count > 2 && !first.starts_with("-"))
        Pack(first, std::span(arguments + 2, count - 2));
    else {
        std::cerr << "pack OUT FOLDER… | pack --show FILE | pack --columns\n";
        return 2;
    }
    return errors ? 1 : 0;
}
