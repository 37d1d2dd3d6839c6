// Reads XML for data files as well as for scenes.
#pragma once
#include <pugixml.hpp>

#include "platform/core/Describe.h"

// A parsed XML file that can name the line of each node in error messages.
struct XmlFile {
    std::string Name, Text;
    pugi::xml_document Document;
    static std::shared_ptr<XmlFile> Parse(std::string name, std::string text, std::string* error);
    std::string LocationOf(pugi::xml_node node) const; // returns "file:line"
};

// Callbacks of the XML functions: they report mistakes in a file and, in scenes, resolve references to objects and bind actions.
struct XmlReadContext {
    virtual ~XmlReadContext() = default;
    virtual void ReportProblem(pugi::xml_node node, const std::string& text) = 0;
    virtual bool ResolveReference(const TypeInfo& type, void* reference, std::string_view path, pugi::xml_node node) {
        return true;
    }
    virtual void BindAction(const TypeInfo& type, void* listeners, std::string_view action, pugi::xml_node node) {}
};

void ReadXmlText(const TypeInfo& type, void* value, std::string_view text, pugi::xml_node node, XmlReadContext& context);
// Reads the attributes and child elements of a node into the fields of `parts`. `isOther` returns true for names that are not
// fields, such as child objects in a scene.
void ReadXmlFields(const std::vector<std::pair<const TypeInfo*, void*>>& parts, pugi::xml_node node, XmlReadContext& context,
                   const std::function<bool(std::string_view)>& isOther = {});

// Functions that find colours and sizes by name, such as "accent" or "title". The theme of the interface sets both functions.
std::function<std::optional<Colour>(std::string_view)>& ColourLookup();
std::function<std::optional<float>(std::string_view)>& ThemeSizeLookup();
