#pragma once
#include "config/table.h"

// The sample world's tables, texts and maps, loaded once; TestClient does it.
void LoadSampleWorld();

// Other rows in a table until the end of the test:
//     TestRows<ItemDefManager, ItemDef> items({{.m_id = 5, .m_name = "x"}});
std::string PackRecord(const RecordType& type, const void* record);
template <class Manager, class Def>
class TestRows {
public:
    explicit TestRows(const std::vector<Def>& rows) {
        for (const Def& def : Manager::instance().data()) m_before += PackRecord(Def::kType, &def);
        std::string bytes;
        for (const Def& def : rows) bytes += PackRecord(Def::kType, &def);
        Manager::instance().Load(bytes);
    }
    TestRows(const TestRows&) = delete;
    ~TestRows() { Manager::instance().Load(m_before); }

private:
    std::string m_before;
};
