/*
 * Hands the numbers in the server's variant message to the functions that want them. Variants
 * objects fill Table through Enter, and OnVariants looks each received number up by its owner and
 * index; one that nobody entered is skipped.
 */
#include "net/variants.h"

#include <cstdlib>

#include "net/processers.h"
#include "proto/character.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
auto& Table() {
    static std::map<std::pair<int32_t, int32_t>, Variants::Take> table;  // by owner and index
    return table;
}

void OnVariants(const gs2c_variant_data_set& message) {
    for (const variant_data& each : message.variant_list()) {
        const auto found = Table().find({message.variant_type(), each.index()});
        if (found != Table().end()) Guard("variant " + ToText(each.index()), [&] { found->second(each.value()); });
    }
}

const Processers kVariants{{GameCode::cmd_gs2c_variant_data_set, OnVariants}};
}  // namespace

static void Enter(Variants::Owner owner, int32_t index, Variants::Take take) {
    if (Table().emplace(std::pair{owner, index}, take).second) return;
    PlatformLog(LogKind::Error, "variant " + ToText(index) + " has two owners");
    std::abort();
}
Variants::Variants(Owner owner, std::initializer_list<std::pair<int32_t, Take>> lines) {
    for (const auto& [index, take] : lines) Enter(owner, index, take);
}
// Both ends count: 3 to 5 enters 3, 4 and 5. They share one function, which gets the value but not
// the index.
Variants::Variants(Owner owner, int32_t first, int32_t last, Take take) {
    for (int32_t index = first; index <= last; ++index) Enter(owner, index, take);
}
