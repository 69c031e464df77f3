#pragma once
#include <nlohmann/json.hpp>

#include "framework/helpers/helpers.h"

// Names the fields of a record for JsonToObject and ObjectToJson, beside the record. Fields that a text lacks, or has
// as null, stay as they are.
#define JSON_FIELDS(T, ...)                                                                          \
    inline void from_json(const nlohmann::json& json, T& record) { EACH(JSON_READ, T, __VA_ARGS__) } \
    inline void to_json(nlohmann::json& json, const T& record) { EACH(JSON_WRITE, T, __VA_ARGS__) }
#define JSON_READ(T, x) \
    if (const auto found = json.find(#x); found != json.end() && !found->is_null()) found->get_to(record.x);
#define JSON_WRITE(T, x) json[#x] = record.x;

// Throws what the reader says when the text is no JSON, or a field of another kind.
template <class T>
T Helpers::JsonToObject(std::string_view str) {
    return nlohmann::json::parse(str).get<T>();
}
template <class T>
std::string Helpers::ObjectToJson(const T& arg) {
    return nlohmann::json(arg).dump();
}
