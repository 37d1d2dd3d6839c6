// Reads scenes and templates. Each XML file has an <Object> with its children, and an element for each component, named after the
// component's class.
#include <filesystem>

#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/EngineInternals.h"
#include "platform/core/SceneFiles.h"
#include "platform/core/Xml.h"
#include "platform/physics/Layers.h"

namespace fs = std::filesystem;
using Kind = TypeInfo::Kind;

// When set, this receives the problems found in content instead of the log.
std::function<void(const std::string&)> OnContentProblem;

namespace {
// Gives the class of the component itself, not `Behaviour`, because `typeid` looks at the actual
// object.
std::type_index ClassOf(const Behaviour& component) { return typeid(component); }

void Report(const std::string& text) {
    if (OnContentProblem)
        OnContentProblem(text);
    else
        Log::Write(LogLevel::Error, text);
}

// Pairs each described class of the component with the address of that class's part, since the
// fields of a class are found from that address.
std::vector<std::pair<const TypeInfo*, void*>> DescribedClassesOf(Behaviour& component) {
    std::vector<std::pair<const TypeInfo*, void*>> parts;
    for (const TypeInfo* type : Types::ClassesOf(component)) parts.emplace_back(type, type->CastComponent(component));
    return parts;
}

SceneObject* ChildNamed(SceneObject& object, std::string_view name) {
    for (const auto& child : Engine::ChildrenOf(object))
        if (child->Name == name) return child.get();
    return nullptr;
}
// Checks all direct children before going deeper. If an object has the children A and B, and A
// contains another B, the direct child B is found. Below that, the search finishes one child's
// whole subtree before it turns to the next child.
SceneObject* FindDescendant(SceneObject& object, std::string_view name) {
    if (SceneObject* child = ChildNamed(object, name)) return child;
    for (const auto& child : Engine::ChildrenOf(object))
        if (SceneObject* found = FindDescendant(*child, name)) return found;
    return nullptr;
}

// Builds the objects of several files first and fills in their fields afterwards, because a field may refer to an object of a
// later file.
class SceneReader : public XmlReadContext {
public:
    // Owns the objects built so far, until the caller moves them out.
    std::vector<std::unique_ptr<SceneObject>> Roots;
    bool IsReadingTemplate = false; // in a template, actions may need components that only the later parent has

    // Builds objects and components, but only queues the components' fields.
    // `ReadPendingComponentFields` must follow once all files have been read. A file that cannot
    // be read or parsed is reported and adds no roots.
    void ReadObjects(const std::string& path) {
        const auto text = Assets::ReadFile(path);
        // Problems are reported with the path relative to the asset folder.
        const std::string name = fs::path(path).lexically_relative(Assets::AssetFolder()).string();
        std::string error;
        const auto file = text ? XmlFile::Parse(name, *text, &error) : nullptr;
        if (!file) return Report(text ? error : name + ": cannot be read");
        File = file;
        for (const pugi::xml_node node : file->Document.children()) { // a file may have several root objects
            // Comments and other nodes that are not elements are skipped without a report.
            if (node.type() != pugi::node_element) continue;
            if (std::string_view(node.name()) != "Object") {
                ReportProblem(node, "<Object> expected");
                continue;
            }
            auto root = BuildObject(node);
            // A root without a name is named after its file, so door.xml gives "door". A root made
            // from a template keeps the template's name instead.
            if (!node.attribute("Name") && !node.attribute("Template"))
                root->Name = EngineInternals::NameForLog(fs::path(path).stem().string());
            Roots.push_back(std::move(root));
        }
    }

    // Reads the queue in the order in which it was filled. This matters for `Like`, whose fields
    // are queued before the component's own element, so that the element can override them.
    void ReadPendingComponentFields() {
        for (const auto& [file, component, node] : ComponentsWithUnreadFields) {
            // `ReportProblem` needs the file to locate a node, and paths and actions start from
            // the component, so both are set before any field is read.
            File = file;
            ComponentBeingRead = component;
            const auto parts = DescribedClassesOf(*component);
            // The attribute `Order` tells when a component's hooks are called, compared with other components. But in components
            // that have a field of this name, such as canvases, it sets the field.
            const bool hasOrder = std::any_of(parts.begin(), parts.end(), [](const auto& part) {
                return std::any_of(part.first->Fields.begin(), part.first->Fields.end(),
                                   [](const ReflectedFieldInfo& field) { return field.Name == "Order"; });
            });
            // These attributes were already used by `ApplyElement`, so they are not looked up as
            // fields.
            ReadXmlFields(parts, node, *this, [=](std::string_view name) {
                return name == "Enabled" || name == "Like" || (name == "Order" && !hasOrder);
            });
        }
    }

    void ReportProblem(pugi::xml_node node, const std::string& text) override { Report(File->LocationOf(node) + ": " + text); }

    // An empty path is valid and clears the reference. A path that starts with "templates/" refers
    // to a template, and any other path to an object that `FindByPath` looks for. Returns false
    // after reporting a problem.
    bool ResolveReference(const TypeInfo& type, void* reference, std::string_view path, pugi::xml_node node) override {
        if (path.empty()) {
            type.SetTarget(reference, nullptr);
            return true;
        }
        SceneObject* target = nullptr;
        if (path.starts_with("templates/"))
            target = Load<SceneObject>(path).get();
        else
            target = FindByPath(path);
        if (!target)
            ReportProblem(node, "there is no object \"" + std::string(path) + "\"");
        else if (!type.ReferToObject(reference, target))
            ReportProblem(node, "\"" + std::string(path) + "\" has no component of the type that is wanted here");
        else
            return true;
        return false;
    }

    // Splits the action at its first dot: "Door.Open" means the operation Open of the class Door.
    // The checks only report problems and do not prevent the binding.
    void BindAction(const TypeInfo& type, void* listeners, std::string_view action, pugi::xml_node node) override {
        const size_t dot = action.find('.');
        if (dot == std::string_view::npos)
            ReportProblem(node, "\"" + std::string(action) + "\": Class.Operation expected");
        else if (!Types::HasAction(action.substr(0, dot), action.substr(dot + 1)))
            ReportProblem(node, "there is no operation " + std::string(action));
        else if (!IsReadingTemplate && !HasComponentHereOrAbove(*Types::FindType(action.substr(0, dot))))
            ReportProblem(node, "no " + std::string(action.substr(0, dot)) + " stands here or above, which " +
                                    std::string(action) + " needs");
        type.BindAction(listeners, *ComponentBeingRead, action);
    }

private:
    struct ComponentWithUnreadFields {
        // Keeps the document alive, because `Node` only points into it.
        std::shared_ptr<XmlFile> File;
        Behaviour* Component;
        pugi::xml_node Node;
    };
    std::vector<ComponentWithUnreadFields> ComponentsWithUnreadFields;
    std::shared_ptr<XmlFile> File;
    Behaviour* ComponentBeingRead = nullptr;

    // Walks from the object of the component being read up to its root. A type without
    // `CastComponent` is not a component, so it is never found.
    bool HasComponentHereOrAbove(const TypeInfo& type) const {
        for (Ref<SceneObject> object = &ComponentBeingRead->Object(); object; object = object->Parent())
            for (const auto& component : object->AllComponents())
                if (type.CastComponent && type.CastComponent(*component)) return true;
        return false;
    }

    // The first name of a relative path may be at any depth below the component's object, but each
    // later name must be a direct child. "Panel/Title" finds Panel anywhere below and then Title
    // directly in it. "/Menu/Title" starts at the root Menu, and "../Door" looks for Door only
    // among the parent's children. Returns null as soon as a step finds nothing.
    SceneObject* FindByPath(std::string_view path) {
        SceneObject* object = &ComponentBeingRead->Object();
        bool isFirst = true;
        if (path.starts_with('/')) {
            path.remove_prefix(1);
            const std::string_view name = path.substr(0, path.find('/'));
            // Removes the name and its slash. The last name has no slash: for "Door", the minimum
            // of 4 and 5 removes just the 4 characters that are left.
            path.remove_prefix(std::min(path.size(), name.size() + 1));
            object = nullptr;
            // Roots read by this reader come first, and the engine's roots are searched only if
            // none of them has the name.
            for (const auto& root : Roots)
                if (!object && root->Name == name) object = root.get();
            if (!object) object = FindRoot(name);
            // The root has used up the first name, so the next one must be a direct child of it.
            isFirst = false;
        }
        while (object && !path.empty()) {
            const std::string_view name = path.substr(0, path.find('/'));
            path.remove_prefix(std::min(path.size(), name.size() + 1));
            if (name == "..")
                object = object->Parent().Get();
            else if (name != ".")
                object = isFirst ? FindDescendant(*object, name) : ChildNamed(*object, name);
            // "." and ".." count as the first step too, so a name after them is not searched for
            // at any depth.
            isFirst = false;
        }
        return object;
    }
    static SceneObject* FindRoot(std::string_view name) {
        for (const auto& object : Engine::AllRoots())
            if (object->Name == name) return object;
        return nullptr;
    }

    std::unique_ptr<SceneObject> BuildObject(pugi::xml_node node) {
        std::unique_ptr<SceneObject> object;
        if (const char* path = node.attribute("Template").as_string(nullptr)) {
            // Works on a copy, so that the changes made by `ApplyElement` do not reach the
            // template.
            if (const auto original = Load<SceneObject>(path))
                object = Duplicate(*original);
            else
                ReportProblem(node, "there is no template \"" + std::string(path) + "\"");
        }
        // A missing template still gives a plain object, so that the rest of the element is read
        // and its problems are reported.
        if (!object) object = Engine::CreateObject("Object");
        ApplyElement(*object, node);
        return object;
    }

    // Applies an <Object> element to an object. If the object comes from a template, it has components and children already.
    void ApplyElement(SceneObject& object, pugi::xml_node node) {
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const std::string_view name = attribute.name(), value = attribute.value();
            // Starts from `otherwise`, so components that `ReadXmlText` does not write keep that
            // value: 0 for place and turn, 1 for scale.
            const auto vector = [&](Vec3 otherwise) {
                ReadXmlText(TypeOf<Vec3>(), &otherwise, value, node, *this);
                return otherwise;
            };
            if (name == "Name") {
                // a name with a slash is the path of an object in the template, not a new name
                if (value.find('/') == std::string_view::npos) object.Name = EngineInternals::NameForLog(std::string(value));
            } else if (name == "Tag")
                object.Tag = value;
            else if (name == "Layer") {
                int layer = 0;
                // A value that starts with a digit is taken as the number itself, so "3" gives
                // layer 3. Other text is a layer name, for which a result of 0 counts as unknown.
                if (!value.empty() && std::isdigit(static_cast<unsigned char>(value[0])))
                    layer = attribute.as_int();
                else if (!(layer = LayerNumber(value)))
                    ReportProblem(node, "there is no layer \"" + std::string(value) + "\"");
                object.Layer = layer;
            } else if (name == "Active")
                Engine::SetInitialState(object, attribute.as_bool());
            else if (name == "Place")
                object.SetLocalPosition(vector(Vec3{0}));
            else if (name == "Turn")
                object.SetLocalRotation(FromEuler(vector(Vec3{0})));
            else if (name == "Scale")
                object.SetLocalScale(vector(Vec3{1}));
            else if (name != "Template")
                ReportProblem(node, "<Object> has no attribute " + std::string(name));
        }
        // Holds the components that this element has already matched or added, and the children
        // that it has newly built. If a template has one component of a class and the element
        // lists two, the first entry changes the existing component and the second adds another.
        // Likewise, a new child is not mistaken for one that came from the template.
        std::set<const void*> changed;
        for (const pugi::xml_node child : node.children()) {
            // <Fields> is not a component. It is read only when another element names this
            // template in `Like`.
            if (child.type() != pugi::node_element || std::string_view(child.name()) == "Fields") continue;
            if (std::string_view(child.name()) == "Object") {
                const std::string_view own = child.attribute("Name").as_string();
                // The search returns the first child element with this name, so a different result
                // means that an earlier sibling has the same name.
                if (!own.empty() && child != node.find_child_by_attribute("Object", "Name", child.attribute("Name").value()))
                    ReportProblem(child, "another object beside it is named \"" + std::string(own) +
                                             "\", too, and paths find only the first");
                // The name may be a path into the template, such as "Panel/Title", which changes a
                // nested object without repeating the objects above it. Without a match, a new
                // child is built.
                if (SceneObject* known = FindUnchangedDescendant(object, child.attribute("Name").as_string(), changed))
                    ApplyElement(*known, child);
                else
                    changed.insert(&Engine::Attach(object, BuildObject(child)));
            } else if (Behaviour* component = FindOrAddComponent(object, child, changed)) {
                changed.insert(component);
                // A missing attribute keeps the component's present state, which may come from a
                // template.
                Engine::SetInitialState(*component, child.attribute("Enabled").as_bool(component->IsEnabled()),
                                        child.attribute("Order").as_int(Engine::OrderOf(*component)));
                // Must come before the component's own entry is queued, so that values written in
                // the page are read last and win.
                if (const char* path = child.attribute("Like").as_string(nullptr)) AddTemplateFields(path, *component, child);
                ComponentsWithUnreadFields.push_back({File, component, child});
            }
        }
    }

    // Handles the attribute `Like` of a component, which names a template. The <Fields> element of that template then sets the
    // component's fields that refer to parts of the template, so that not every page has to list them.
    void AddTemplateFields(const std::string& path, Behaviour& component, pugi::xml_node node) {
        // Parsed files are shared by all readers, so a template named in many places is parsed
        // only once if that succeeds.
        static std::map<std::string, std::shared_ptr<XmlFile>> files;
        auto& file = files[path];
        std::string error; // not reported here, because loading the template reports the same error
        // `Like` gives the path without its ending: "templates/door" stands for templates/door.xml
        // in the asset folder.
        const auto text = Assets::ReadFile(Assets::AssetFolder() + "/" + path + ".xml");
        if (!file && text) file = XmlFile::Parse(path + ".xml", *text, &error);
        const pugi::xml_node fields = file ? file->Document.child("Object").child("Fields") : pugi::xml_node();
        if (fields)
            ComponentsWithUnreadFields.push_back({file, &component, fields});
        else
            ReportProblem(node, "there are no <Fields> in \"" + path + "\"");
    }

    // Unlike `FindByPath`, this takes each name as a direct child, also the first one, and passes
    // over children that the current element has added.
    SceneObject* FindUnchangedDescendant(SceneObject& object, std::string_view path, std::set<const void*>& changed) {
        SceneObject* found = &object;
        while (found && !path.empty()) {
            const std::string_view name = path.substr(0, path.find('/'));
            path.remove_prefix(std::min(path.size(), name.size() + 1));
            SceneObject* next = nullptr;
            for (const auto& child : Engine::ChildrenOf(*found))
                if (!next && child->Name == name && !changed.contains(child.get())) next = child.get();
            found = next;
        }
        // An empty path never leaves `object`, so a child without a name counts as new.
        return found == &object ? nullptr : found;
    }

    // Returns a component that the object already has, for instance from its template, or else
    // attaches a new one. Returns null after reporting a problem.
    Behaviour* FindOrAddComponent(SceneObject& object, pugi::xml_node node, const std::set<const void*>& changed) {
        const TypeInfo* type = Types::FindType(node.name());
        if (!type || !type->CastComponent) {
            ReportProblem(node, "there is no component " + std::string(node.name()));
            return nullptr;
        }
        for (const auto& component : object.AllComponents())
            if (ClassOf(*component) == type->Id && !changed.contains(component.get())) return component.get();
        // A class can be described and yet have no way to create it, in which case it can only be
        // matched with an existing component.
        if (!type->CreateComponent) {
            ReportProblem(node, std::string(node.name()) + " cannot stand in a scene by itself");
            return nullptr;
        }
        return &Engine::Attach(object, type->CreateComponent());
    }
};

// Tells whether a value contains a reference or an event at any level. `CopyValue` may copy it in
// one go only if it does not. A list of references counts because its item type is a reference.
bool ContainsSceneReferences(const TypeInfo& type, int depth = 0) {
    static std::unordered_map<const TypeInfo*, bool> known;
    if (const auto found = known.find(&type); found != known.end()) return found->second;
    if (type.ValueKind == Kind::Reference || type.ValueKind == Kind::Event) return true;
    if (depth > 8) return false; // a record type may contain itself, so the search must end
    bool refers = false;
    if (type.ItemType) refers = ContainsSceneReferences(type.ItemType(), depth + 1);
    for (const ReflectedFieldInfo& field : type.Fields) refers = refers || ContainsSceneReferences(field.Type(), depth + 1);
    // Only the outermost result is kept, because a deeper one may have been cut short by the depth
    // limit.
    if (depth == 0) known[&type] = refers;
    return refers;
}

using CopiesByOriginal = std::unordered_map<const RefTarget*, RefTarget*>;

// Copies one value and redirects what it refers to. References and events are handled first, then
// values that can be copied whole, and then records and containers, which are taken apart field by
// field or item by item.
void CopyValue(const TypeInfo& type, void* to, const void* from, Behaviour& owner, const CopiesByOriginal& copies) {
    if (type.ValueKind == Kind::Reference) {
        RefTarget* target = type.GetTarget(from);
        const auto copy = copies.find(target);
        // A reference to something within the copied objects leads to its copy. A reference to
        // anything else, or an empty one, keeps its target.
        type.SetTarget(to, copy == copies.end() ? target : copy->second);
    } else if (type.ValueKind == Kind::Event)
        type.BindAction(to, owner, type.GetBoundAction(from));
    else if (type.Copy && !ContainsSceneReferences(type))
        type.Copy(to, from);
    else if (type.ValueKind == Kind::Record)
        for (const ReflectedFieldInfo& field : type.Fields)
            CopyValue(field.Type(), field.GetFieldAddress(to), field.GetFieldAddress(const_cast<void*>(from)), owner, copies);
    else if (type.ItemType) {
        // A newly created component may already have default items, which must not mix with the
        // copied ones.
        if (type.Clear) type.Clear(to);
        size_t index = 0;
        type.ForEachItem(from, [&](std::string_view key, const void* item) {
            // Items of a map are stored under their own keys, and those of other containers under
            // a running index: "0", "1" and so on.
            const std::string place = type.ValueKind == Kind::Map ? std::string(key) : std::to_string(index++);
            type.PutItem(to, place, [&](void* made) { CopyValue(type.ItemType(), made, item, owner, copies); });
        });
    }
}

// Copies the tree of objects and creates the components, but leaves their fields alone. Meanwhile
// it fills `copies` and `components`, which `Duplicate` needs for the fields.
std::unique_ptr<SceneObject> CopyObjects(const SceneObject& original, CopiesByOriginal& copies,
                                         std::vector<std::pair<Behaviour*, Behaviour*>>& components) {
    auto copy = Engine::CreateObject(original.Name);
    copy->Tag = original.Tag;
    copy->Layer = original.Layer;
    copy->SetLocalPosition(original.LocalPosition());
    copy->SetLocalRotation(original.LocalRotation());
    copy->SetLocalScale(original.LocalScale());
    Engine::SetInitialState(*copy, original.IsActive());
    // Recorded for every object and component, so that `CopyValue` can find the counterpart of a
    // reference's target.
    copies[&original] = copy.get();
    for (const auto& component : original.AllComponents()) {
        const TypeInfo* type = nullptr;
        for (const TypeInfo* candidate : Types::ClassesOf(*component))
            if (candidate->Id == ClassOf(*component)) type = candidate;
        if (!type || !type->CreateComponent) {
            Report("\"" + original.Name + "\" has a component that cannot be copied: " + ClassOf(*component).name());
            continue;
        }
        Behaviour& made = Engine::Attach(*copy, type->CreateComponent());
        Engine::SetInitialState(made, component->IsEnabled(), Engine::OrderOf(*component));
        copies[component.get()] = &made;
        components.emplace_back(component.get(), &made);
    }
    // The cast is needed only because `ChildrenOf` takes an object that is not const. The children
    // are just read.
    for (const auto& child : Engine::ChildrenOf(const_cast<SceneObject&>(original)))
        Engine::Attach(*copy, CopyObjects(*child, copies, components));
    return copy;
}

// Loads a template file with a reader of its own. Only the first root becomes the template, and a
// file without any object gives null.
std::shared_ptr<void> ReadObjectTemplate(const std::string& path) {
    SceneReader reader;
    reader.IsReadingTemplate = true;
    reader.ReadObjects(path);
    if (reader.Roots.empty()) return nullptr;
    reader.ReadPendingComponentFields();
    return Engine::StoreTemplate(std::move(reader.Roots.front()));
}
// The constant exists for its initializer, which registers the reader for .xml files of scene
// objects when the program starts.
[[maybe_unused]] const bool ReadsTemplates = Assets::AddReader(typeid(SceneObject), ".xml", ReadObjectTemplate);
} // namespace

// Works in two passes, because a field may refer to an object that is copied later. Only when all
// copies exist can each reference be redirected.
std::unique_ptr<SceneObject> Duplicate(const SceneObject& original) {
    CopiesByOriginal copies;
    std::vector<std::pair<Behaviour*, Behaviour*>> components;
    auto copy = CopyObjects(original, copies, components);
    for (const auto& [from, to] : components)
        for (const TypeInfo* type : Types::ClassesOf(*from))
            for (const ReflectedFieldInfo& field : type->Fields)
                CopyValue(field.Type(), field.GetFieldAddress(type->CastComponent(*to)),
                          field.GetFieldAddress(type->CastComponent(*from)), *to, copies);
    return copy;
}

std::unique_ptr<SceneObject> CreateClone(const SceneObject& original) {
    auto copy = Duplicate(original);
    copy->Name += "(Clone)";
    return copy;
}

// Builds the objects of all files before any field is read, so that files may refer to each other
// in either direction.
std::vector<std::unique_ptr<SceneObject>> ReadScene(const std::string& folder) {
    std::vector<std::string> files;
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
        if (entry.path().extension() == ".xml") files.push_back(entry.path().string());
    if (error) Report(folder + ": " + error.message());
    // Directories are listed in no fixed order, so sorting gives the roots the same order each
    // time.
    std::sort(files.begin(), files.end());
    SceneReader reader;
    for (const std::string& file : files) reader.ReadObjects(file);
    reader.ReadPendingComponentFields();
    // The move is written out because a member of a local variable is not moved automatically on
    // return.
    return std::move(reader.Roots);
}
