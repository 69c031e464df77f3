#pragma once
#include "config/map_config.h"
#include "framework/core/singletons.h"

// Watches the own character against the portals of the map.
class MapClick : public SceneSingleInstance<MapClick> {
public:
    static constexpr const char* kName = "MapClick";

    // One that the character stands in already doesn't count until it was left.
    void CreatePorClickPos(const PortalXmlConfig& config);
    const PortalInfo* CheckInfo() const;  // the one around the character

    void Frame() override;

private:
    Routine BeginTransport(int32_t nextMapID);

    std::vector<PortalInfo> m_info;
    int32_t m_in = 0;  // the id of the one it stands in
    double m_askedAt = 0;
};
