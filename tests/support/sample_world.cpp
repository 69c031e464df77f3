/*
 * Fills the game's tables, texts and maps once per process, and packs single rows into the bytes
 * that a table loads.
 */
#include "support/sample_world.h"

#include "config/configure.h"
#include "config/language.h"
#include "config/map_config.h"
#include "platform/assets/assets.h"

void LoadSampleWorld() {
    static bool isLoaded = false;
    // The flag is set before the loading starts, so a second call returns at once, even if the
    // first one threw.
    if (std::exchange(isLoaded, true)) return;
    for (ResourceBinaryFile* table : Configure::Tables()) {
        if (const auto file = AssetStore::Get().Load<BytesAsset>(table->Type().name)) table->Load(file->bytes);
    }
    LanguageManager::instance().Load();
    SceneGroup::instance().LoadFile();
    XmlConfigMapData::instance().InitAllXmlConfigMap();
    SingleInstances::KeepThose();
}

std::string PackRecord(const RecordType& type, const void* record) {
    std::string bytes;
    for (const Column& column : type.columns) WriteColumn(column, record, bytes);
    return bytes;
}
