#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/data/Node.h"
#include "server/Calendar.h"

namespace Server {

/// Reads a YAML map into a struct, strictly: a key that is missing, unknown or of the wrong kind throws
/// `Engine::ContentError` with its place. A struct `T` is read by a function `Describe(Entry&, T&)`, an
/// enumeration by the table that `WordsOf(T)` gives.
class Entry {
public:
    template <class T>
    static void Read(const Engine::Node& node, T& value) {
        if constexpr (std::is_enum_v<T>) {
            const std::map<std::string, T> words = WordsOf(value);
            if (!words.contains(node.Text())) node.Fail("'" + node.Text() + "' is not among the choices");
            value = words.at(node.Text());
        } else {
            ReadKeys(node, [&](Entry& entry) { Describe(entry, value); });
        }
    }

    template <class T>
    static void Read(const Engine::Node& node, std::vector<T>& list) {
        for (const Engine::Node& item : node.Items()) Read(item, list.emplace_back());
    }

    template <class T>
    static void Read(const Engine::Node& node, std::optional<T>& value) {
        Read(node, value.emplace());
    }

    static void Read(const Engine::Node& node, std::map<std::string, int>& table);
    static void Read(const Engine::Node& node, std::string& text);
    static void Read(const Engine::Node& node, bool& flag);
    static void Read(const Engine::Node& node, int& number);
    /// The start of a day that is written 2026-04-01.
    static void Read(const Engine::Node& node, Seconds& date);

    template <class Reader>
    static void ReadKeys(const Engine::Node& node, Reader read) {
        Entry entry(node);
        read(entry);
        entry.RefuseUnread();
    }

    template <class T>
    Entry& Need(const std::string& key, T& value) {
        if (!_node.Find(key)) _node.Fail("'" + key + "' is missing");
        return May(key, value);
    }

    template <class T>
    Entry& May(const std::string& key, T& value) {
        _read.insert(key);
        if (const Engine::Node* node = _node.Find(key)) Read(*node, value);
        return *this;
    }

private:
    explicit Entry(const Engine::Node& node) : _node(node) {}
    void RefuseUnread() const;

    const Engine::Node& _node;
    std::set<std::string> _read;
};

}  // namespace Server
