/*
 * Parses JSON text into a tree of nodes, gives access to that tree, and writes it back as text.
 * The reader walks through the text once and keeps its place in the tree in Current: a value fills
 * the current node, and FinishValue then steps back to the object or array around it. The access
 * functions and Write work on the node behind Data. Copies of a JSON share that node, so a change
 * made through one copy shows in the others.
 */
#include "foundation/JSON.h"

#include <charconv>

#include <fmt/format.h>

// Type decides which of the value fields counts. The others may hold leftovers: reading 1.5 first
// puts 1 into Integer, and then the node becomes a FLOAT.
struct JSON::Node {
    JSONType Type = JSONType::Null;
    std::vector<std::pair<std::string, std::shared_ptr<Node>>> Members; // in the same order as in the text
    std::vector<std::shared_ptr<Node>> Elements;
    std::string Text;
    int Integer = 0;
    float Float = 0;
    bool Boolean = false;
    Node* Parent = nullptr; // only valid while a text is being parsed
    int Depth = 0;

    // Searches from the front and returns the address of the stored pointer, not the node, so that
    // the reader can replace a child in its place. Null if the key is missing.
    std::shared_ptr<Node>* FindMember(std::string_view key) {
        for (auto& [name, child] : Members)
            if (name == key) return &child;
        return nullptr;
    }
    std::shared_ptr<Node> CreateChild() {
        // The root has depth 0, so a node at depth 500 still gets a child and one at depth 501
        // does not. For a parsed text this also bounds the recursion in Write.
        if (Depth > 500) throw std::runtime_error("JSON error: too many levels");
        auto child = std::make_shared<Node>();
        child->Parent = this;
        child->Depth = Depth + 1;
        return child;
    }
};

namespace {
[[noreturn]] void Fail(const std::string& text) { throw std::runtime_error("JSON error: " + text); }

// Reads up to the next quotation mark that is not escaped. Escape sequences stay in the text.
std::string ReadQuotedText(std::string_view text, size_t& pos) {
    // On entry pos is at the opening quotation mark.
    const size_t first = pos + 1;
    for (size_t i = first; i < text.size(); ++i) {
        // The character after a backslash is skipped unseen, so the inner mark in "a\"b" does not
        // end the text.
        if (text[i] == '\\')
            ++i;
        else if (text[i] == '"') {
            // Stops on the closing mark, not after it, because the loop in Read moves on by one.
            pos = i;
            return std::string(text.substr(first, i - first));
        }
    }
    Fail("a text has no end");
}
} // namespace

JSON::JSON() : Data(std::make_shared<Node>()) {}

struct JSON::Reader {
    std::string_view Text;
    Node* const Root;
    Node* Current = Root; // the node of the next value, or the object that contains it
    size_t Position = 0;

    void Read();

private:
    void FinishValue(); // returns to the parent; if it is an array, adds a node for its next element
    void ReadText();
    void ReadLiteral(std::string_view word);
    void ReadNumber();
    void BeginList();
    void EndList();
    // The root has no parent, so a number that stands alone at the top level ends here with an
    // error.
    Node* Parent() const {
        if (!Current->Parent) Fail("an object expected");
        return Current->Parent;
    }
    void AddElement() {
        Current->Elements.push_back(Current->CreateChild());
        Current = Current->Elements.back().get();
    }
};
// Delegates to the default constructor first, because the reader needs an existing root node to
// fill.
JSON::JSON(std::string_view text) : JSON() { Reader{text, Data.get()}.Read(); }

// The functions that read a value must leave Position on the last character they used; the loop
// then steps to the next one.
void JSON::Reader::Read() {
    for (; Position < Text.size(); ++Position) {
        const char c = Text[Position];
        switch (c) {
        case '\b':
        case '\t':
        case '\n':
        case '\r':
        case ' ':
        case ',':
        case ':': break;
        case '{':
            if (Current->Type != JSONType::Null) Fail("unexpected object");
            Current->Type = JSONType::OBJECT;
            break;
        case '}':
            // The end of the root object ends the reading. Whatever follows in the text is not
            // looked at.
            if (Current == Root) return;
            FinishValue();
            break;
        case '[': BeginList(); break;
        case ']': EndList(); break;
        case '"': ReadText(); break;
        case 't':
        case 'f':
            ReadLiteral(c == 't' ? "true" : "false");
            Current->Type = JSONType::BOOLEAN;
            Current->Boolean = c == 't';
            FinishValue();
            break;
        case 'n':
            // A new node already has the type Null, so there is nothing to store.
            ReadLiteral("null");
            FinishValue();
            break;
        default: ReadNumber();
        }
    }
    Fail("the text ends too early");
}
// An array always has one node ready in advance. For [1,2] BeginList prepares the node for 1,
// finishing 1 prepares the one for 2, and finishing 2 prepares a third, which EndList drops. In
// the same way [] ends up with no elements.
void JSON::Reader::FinishValue() {
    Current = Parent();
    if (Current->Type == JSONType::ARRAY) AddElement();
}
void JSON::Reader::BeginList() {
    if (Current == Root || Current->Type != JSONType::Null) Fail("unexpected list");
    Current->Type = JSONType::ARRAY;
    AddElement();
}
void JSON::Reader::EndList() {
    Current = Parent();
    if (Current->Type != JSONType::ARRAY) Fail("unexpected symbol :: ]");
    Current->Elements.pop_back(); // removes the node that was prepared for another element
    FinishValue();
}
void JSON::Reader::ReadText() { // reads a key or a text value
    if (Current->Type == JSONType::OBJECT) {
        const std::string key = ReadQuotedText(Text, Position);
        auto child = Current->CreateChild();
        // Taken before the shared pointer is moved into Members, since child is empty afterwards.
        Node* const next = child.get();
        // If a key occurs twice, the later value replaces the earlier one but keeps its position
        // among the members.
        if (auto* known = Current->FindMember(key))
            *known = std::move(child);
        else
            Current->Members.emplace_back(key, std::move(child));
        Current = next;
    } else if (Current->Type == JSONType::Null && Current->Parent) {
        // Here the text is a value: the current node waits for one and is not the root.
        Current->Type = JSONType::STRING;
        Current->Text = ReadQuotedText(Text, Position);
        FinishValue();
    } else
        Fail("unexpected string");
}
void JSON::Reader::ReadLiteral(std::string_view word) {
    if (Text.substr(Position, word.size()) != word) Fail("invalid syntax (did you expect '" + std::string(word) + "'?)");
    if (Current->Type != JSONType::Null) Fail("unexpected '" + std::string(word) + "'");
    // For "true" at position 10 this gives 13, and the loop in Read goes on at 14.
    Position += word.size() - 1;
}
void JSON::Reader::ReadNumber() {
    const char c = Text[Position];
    if (c != '-' && !std::isdigit(static_cast<unsigned char>(c))) Fail(std::string("unexpected symbol :: ") + c);
    if (Current->Type != JSONType::Null) Fail("numbers can be only values");
    // If the number reaches the end of the text, the search returns npos, which the minimum turns
    // into the size of the text.
    const size_t end = std::min(Text.find_first_not_of("0123456789.eE+-", Position), Text.size());
    const char *from = Text.data() + Position, *to = Text.data() + end;
    // A number is whole only if the conversion uses up all its characters. 1.5 stops at the point
    // and 3000000000 does not fit into an int, so both are read again as float.
    if (const auto whole = std::from_chars(from, to, Current->Integer); whole.ec == std::errc() && whole.ptr == to)
        Current->Type = JSONType::INTEGER;
    else if (const auto broken = std::from_chars(from, to, Current->Float); broken.ec == std::errc() && broken.ptr == to)
        Current->Type = JSONType::FLOAT;
    else
        Fail("invalid number format");
    FinishValue();
    Position = end - 1;
}

JSON JSON::From(std::string value) {
    JSON json;
    json.Data->Type = JSONType::STRING;
    json.Data->Text = std::move(value);
    return json;
}
JSON JSON::From(int value) {
    JSON json;
    json.Data->Type = JSONType::INTEGER;
    json.Data->Integer = value;
    return json;
}
JSON JSON::From(float value) {
    JSON json;
    json.Data->Type = JSONType::FLOAT;
    json.Data->Float = value;
    return json;
}
JSON JSON::From(bool value) {
    JSON json;
    json.Data->Type = JSONType::BOOLEAN;
    json.Data->Boolean = value;
    return json;
}

JSONType JSON::Type() const { return Data->Type; }

void JSON::SetType(JSONType type) {
    // Only the list that belongs to the new type is cleared. All copies that share the node see
    // the change.
    if (type == JSONType::OBJECT) Data->Members.clear();
    if (type == JSONType::ARRAY) Data->Elements.clear();
    Data->Type = type;
}

std::string JSON::AsString() const {
    if (Data->Type != JSONType::STRING) Fail("the instance is not a string");
    return Data->Text;
}
int JSON::AsInt() const {
    if (Data->Type == JSONType::INTEGER) return Data->Integer;
    if (Data->Type != JSONType::FLOAT) Fail("the instance is not a number");
    // The largest int has no exact float, so the limit is 2147483648, the first value beyond it.
    // Casting a float outside the range of int is undefined, hence the clamping. Other values lose
    // their fraction: 2.9 gives 2 and -2.9 gives -2.
    constexpr float least = -2147483648.0f, beyond = 2147483648.0f;
    return Data->Float >= beyond ? INT32_MAX : Data->Float <= least ? INT32_MIN : static_cast<int>(Data->Float);
}
bool JSON::AsBool() const {
    if (Data->Type != JSONType::BOOLEAN) Fail("the instance is not a boolean");
    return Data->Boolean;
}

JSON JSON::operator[](std::string_view key) const {
    if (Data->Type != JSONType::OBJECT) throw std::logic_error("Instance must be an object");
    const auto* child = Data->FindMember(key);
    // The result for a missing key is a new node outside the tree, so changing it does not change
    // this object.
    return child ? JSON(*child) : From(std::string());
}
JSON JSON::operator[](int index) const {
    if (Data->Type != JSONType::ARRAY) throw std::logic_error("Instance must be an array");
    // A negative index becomes a huge unsigned number, so at() throws std::out_of_range for it as
    // for one that is too large.
    return JSON(Data->Elements.at(static_cast<size_t>(index)));
}
bool JSON::ContainsKey(std::string_view key) const { return Data->Type == JSONType::OBJECT && Data->FindMember(key); }

void JSON::Add(JSON element) {
    if (Data->Type == JSONType::Null) SetType(JSONType::ARRAY);
    if (Data->Type != JSONType::ARRAY) throw std::logic_error("Instance must be an array");
    // Stores the node itself, not a copy: later changes through the caller's JSON appear in this
    // array too.
    Data->Elements.push_back(element.Data);
}
void JSON::Add(std::string_view key, JSON val) {
    if (Data->Type == JSONType::Null) SetType(JSONType::OBJECT);
    if (Data->Type != JSONType::OBJECT) throw std::logic_error("Instance must be an object");
    // Unlike the reader, which replaces the earlier value, this refuses a key that exists.
    if (Data->FindMember(key)) throw std::invalid_argument("the key \"" + std::string(key) + "\" is there already");
    Data->Members.emplace_back(key, val.Data);
}

int JSON::Count() const { return static_cast<int>(Data->Elements.size()); }
int JSON::CountofObjectArray() const { return static_cast<int>(Data->Members.size()); }
std::string JSON::GetObjectKeyAtIndex(int a_index) const { return GetJsonObjectAtIndex(a_index).m_Key; }
CJsonObject JSON::GetJsonObjectAtIndex(int a_index) const {
    // An index out of range does not throw here, but gives an empty key with an empty text as
    // value.
    if (a_index < 0 || a_index >= CountofObjectArray()) return {"", From(std::string())};
    const auto& [key, child] = Data->Members[static_cast<size_t>(a_index)];
    return {key, JSON(child)};
}
std::vector<JSON> JSON::Elements() const {
    std::vector<JSON> elements;
    for (const auto& element : Data->Elements) elements.push_back(JSON(element));
    return elements;
}

void JSON::Write(const Node& node, std::string& out) {
    bool isFirst = true;
    // Puts a comma before each item except the first; exchange clears the flag on the first call.
    const auto separate = [&] {
        if (!std::exchange(isFirst, false)) out += ',';
    };
    switch (node.Type) {
    case JSONType::Null: out += "null"; break;
    case JSONType::OBJECT:
        out += '{';
        for (const auto& [key, child] : node.Members) {
            separate();
            out += '"' + key + "\":";
            Write(*child, out);
        }
        out += '}';
        break;
    case JSONType::ARRAY:
        out += '[';
        for (const auto& child : node.Elements) {
            separate();
            Write(*child, out);
        }
        out += ']';
        break;
    case JSONType::STRING: out += '"' + node.Text + '"'; break;
    case JSONType::INTEGER: out += std::to_string(node.Integer); break;
    // Writes at most seven significant digits and no trailing zeros. 2.0 becomes 2 and is an
    // INTEGER when read again, which AsInt accepts as well.
    case JSONType::FLOAT: out += fmt::format("{:.7g}", node.Float); break;
    case JSONType::BOOLEAN: out += node.Boolean ? "true" : "false"; break;
    }
}
std::string JSON::ToString() const {
    std::string out;
    Write(*Data, out);
    return out;
}
