/*
 * Loads the whole configuration, checks both loader counters, then looks up one item by its key
 * and reads the first language text, which needs its own Load call.
 */
#include <gtest/gtest.h>

#include "config/configure.h"
#include "config/item_tables.h"
#include "config/language.h"
#include "config/settings.h"

TEST(Tables, SampleWorldLoads) {
    Configure::LoadConfigure();
    EXPECT_EQ(SteamResourceCreater::m_workingNumber, 0);
    EXPECT_EQ(SteamResourceCreater::m_allNumber, 146);
    const ItemDef* item = ItemDefManager::instance().GetDataByID(80000001);
    ASSERT_TRUE(item);
    EXPECT_EQ(item->m_id, 80000001);
    LanguageManager::instance().Load();
    EXPECT_FALSE(LanguageManager::instance().data()[0].empty());
}
