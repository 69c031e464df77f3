#pragma once
#include "framework/core/singletons.h"
#include "platform/base/ordered_map.h"

// The units of one kind in view, by the server's id and in the order in which they came. The scene owns them.
template <class T>
class UnitTable {
public:
    T* Find(int64_t id) const {
        const auto found = m_dic.find(id);
        return found == m_dic.end() ? nullptr : found->second.Get();
    }
    // The first one to which it applies.
    template <class F>
    T* FindIf(const F& applies) const {
        for (const auto& [id, unit] : m_dic) {
            if (unit && applies(*unit)) return unit;
        }
        return nullptr;
    }
    const OrderedMap<int64_t, Ref<T>>& All() const { return m_dic; }
    bool Has(int64_t id) const { return m_dic.contains(id); }
    void Add(int64_t id, T* unit) { m_dic[id] = unit; }
    // Ends the unit. False when there is none.
    bool Del(int64_t id) {
        const auto found = m_dic.find(id);
        if (found == m_dic.end()) return false;
        const Ref<T> unit = found->second;
        m_dic.erase(found);
        if (unit) End(*unit);
        return true;
    }
    void Clear() {
        for (const auto& [id, unit] : std::exchange(m_dic, {})) {
            if (unit) End(*unit);
        }
    }

private:
    static void End(T& unit) {
        if constexpr (requires { unit.Destroy(); })
            unit.Destroy();
        else
            unit.Object().Destroy();
    }
    OrderedMap<int64_t, Ref<T>> m_dic;
};

// Units with their distances, in the order in which they were found.
template <class T>
using UnitDistances = std::vector<std::pair<Ref<T>, float>>;
