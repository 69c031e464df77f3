/*
 * Copies a castellan from the server's message into a HostInfo; career and sex arrive as numbers
 * and are cast, so both sides must number them alike.
 */
#include "features/siege/castellan.h"

#include "proto/siege.pb.h"

HostInfo::HostInfo(const ProtoNetWorkMessage::castellan_info& info)
    : id(info.id()),
      name(info.name()),
      level(info.level()),
      league_level(info.league_level()),
      look{.m_career = static_cast<Career_Type>(info.career()),
           .m_sex = static_cast<Sex_Type>(info.sex()),
           .m_clothesId = info.cloth_id(),
           .m_weaponId = info.weapon_id(),
           .m_strongLevel = info.weapon_strong_level(),
           .m_wingId = info.wing_id(),
           .m_wingViewId = info.wing_view_id()} {}
