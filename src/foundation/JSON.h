#pragma once

enum class JSONType { Null, OBJECT, ARRAY, STRING, INTEGER, FLOAT, BOOLEAN };

struct CJsonObject;

// The game's own document: a tree of nodes, read from text and written back to it. A lenient reader: commas and colons are
// blanks, and escapes inside texts stay as they are on both ways. Copies of a JSON mean the same node.
class JSON {
public:
    JSON();
    explicit JSON(std::string_view text); // one object; throws for a broken text
    static JSON From(std::string value);
    static JSON From(int value);
    static JSON From(float value);
    static JSON From(bool value);

    JSONType Type() const;
    void SetType(JSONType type); // a container begins empty

    // A value of another type throws.
    std::string AsString() const;
    int AsInt() const;
    bool AsBool() const;

    JSON operator[](std::string_view key) const; // an empty text for an absent key
    JSON operator[](int index) const;
    bool ContainsKey(std::string_view key) const;
    void Add(JSON element);
    void Add(std::string_view key, JSON val);
    int Count() const; // of an array
    int CountofObjectArray() const;
    std::string GetObjectKeyAtIndex(int a_index) const;
    CJsonObject GetJsonObjectAtIndex(int a_index) const;
    std::vector<JSON> Elements() const;
    std::string ToString() const;

private:
    struct Node;
    struct Reader;
    explicit JSON(std::shared_ptr<Node> node) : Self(std::move(node)) {}
    static void Write(const Node& node, std::string& out);
    std::shared_ptr<Node> Self;
};

struct CJsonObject {
    std::string m_Key;
    JSON m_Value;
    const std::string& Key() const { return m_Key; }
    const JSON& Value() const { return m_Value; }
};
