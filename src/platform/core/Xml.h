// What files of records and files of objects share.
#pragma once
#include <pugixml.hpp>

#include "platform/core/Describe.h"

// A parsed file that knows its lines.
struct XmlFile {
    std::string Name, Text;
    pugi::xml_document Document;
    static std::shared_ptr<XmlFile> Read(std::string name, std::string text, std::string* error);
    std::string Where(pugi::xml_node node) const; // "file:line"
};

// Gets what cannot be read, and resolves what only a scene knows.
struct XmlContext {
    virtual ~XmlContext() = default;
    virtual void Problem(pugi::xml_node node, const std::string& text) = 0;
    virtual bool Resolve(const TypeInfo& type, void* reference, std::string_view path, pugi::xml_node node) { return true; }
    virtual void Bind(const TypeInfo& type, void* listeners, std::string_view action, pugi::xml_node node) {}
};

void ReadXmlText(const TypeInfo& type, void* value, std::string_view text, pugi::xml_node node, XmlContext& context);
// The attributes and child elements of a node into the fields; `isOther` passes what is no field (child objects in scenes).
void ReadXmlFields(const std::vector<std::pair<const TypeInfo*, void*>>& parts, pugi::xml_node node, XmlContext& context,
                   const std::function<bool(std::string_view)>& isOther = {});

// Colours and sizes by name, such as "accent" and "title"; the interface fills in its theme.
std::function<std::optional<Colour>(std::string_view)>& NamedColour();
std::function<std::optional<float>(std::string_view)>& NamedSize();
