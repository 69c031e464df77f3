/*
 * Keeps a list of items with their names as code points, and finds the items whose name contains
 * each character of a query. Names and queries pass through the same splitting, so both lose their
 * blanks alike. A search is a linear scan and returns hits in the order they were added.
 */
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "platform/base/text.h"

// Finds things by some characters of their names, in any order; blanks don't count.
//     FuzzySearching<const ItemDef*> search;      search.AddNode(def.m_name, &def);      search.SearchItem("刀 长");
template <class T>
class FuzzySearching {
public:
    void AddNode(const std::string& name, T item) {
        if (!name.empty()) m_nodes.push_back({Characters(name), std::move(item)});
    }
    void Clear() { m_nodes.clear(); }
    std::vector<T> SearchItem(const std::string& query) const {
        const std::u32string wanted = Characters(query);
        std::vector<T> found;
        for (const auto& [name, item] : m_nodes) {
            const auto holds = [&](char32_t character) { return name.find(character) != name.npos; };
            // all_of is true for an empty range, so without the first test a blank query would
            // return every item.
            if (!wanted.empty() && std::ranges::all_of(wanted, holds)) found.push_back(item);
        }
        return found;
    }

private:
    static std::u32string Characters(const std::string& text) {
        std::u32string all;
        for (std::size_t at = 0; at < text.size();) {
            // NextCodePoint moves the position on, which is why the loop has no step.
            if (const char32_t character = NextCodePoint(text, at); character != ' ') all += character;
        }
        return all;
    }
    struct Node {
        std::u32string name;
        T item;
    };
    std::vector<Node> m_nodes;
};
