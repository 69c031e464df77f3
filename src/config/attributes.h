#pragma once
#include "config/codes.h"
#include "platform/base/ordered_map.h"

struct RecordType;

using AttributeValues = OrderedMap<Attribute_Type, int32_t>;

// What a record's columns add to a character, in their order; columns with 0 add nothing. Where a table has a column of
// life for each career, a character takes its own one and its own career's pair of attacks.
AttributeValues AttributesOf(const RecordType& type, const void* record, int32_t career);
template <class Def>
AttributeValues AttributesOf(const Def& def, int32_t career = 0) {
    return AttributesOf(Def::kType, &def, career);
}
