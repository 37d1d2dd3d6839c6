#pragma once

enum class JSONType { Null, OBJECT, ARRAY, STRING, INTEGER, FLOAT, BOOLEAN };

struct CJsonObject;

// A JSON document as a tree of nodes. The reader is lenient: it treats commas and colons as blanks. Escape sequences in texts are
// neither decoded nor encoded. Copies of a `JSON` refer to the same node.
class JSON {
public:
    JSON();
    explicit JSON(std::string_view text); // the text must contain an object; throws `std::runtime_error` if it is malformed
    static JSON From(std::string value);
    static JSON From(int value);
    static JSON From(float value);
    static JSON From(bool value);

    JSONType Type() const;
    void SetType(JSONType type); // an object or array is empty afterwards

    // These functions throw `std::runtime_error` if the value has another type.
    std::string AsString() const;
    int AsInt() const;
    bool AsBool() const;

    JSON operator[](std::string_view key) const; // for a missing key the result is an empty text
    JSON operator[](int index) const;
    bool ContainsKey(std::string_view key) const;
    void Add(JSON element);
    void Add(std::string_view key, JSON val);
    int Count() const; // number of elements; for arrays only
    int CountofObjectArray() const;
    std::string GetObjectKeyAtIndex(int a_index) const;
    CJsonObject GetJsonObjectAtIndex(int a_index) const;
    std::vector<JSON> Elements() const;
    std::string ToString() const;

private:
    struct Node;
    struct Reader;
    explicit JSON(std::shared_ptr<Node> node) : Data(std::move(node)) {}
    static void Write(const Node& node, std::string& out);
    std::shared_ptr<Node> Data;
};

struct CJsonObject {
    std::string m_Key;
    JSON m_Value;
    const std::string& Key() const { return m_Key; }
    const JSON& Value() const { return m_Value; }
};
