// Objects that people write: a tree of objects with components and the values of their fields. Scenes have the same
// format, with any number of objects at the top.
//
//     object Plate layer=UI position=0,1.5 scale=2
//         SpriteRenderer Sprite=Kitchen/Plate SortingOrder=3 Tint=#ffeeaa
//         FoodSlot Capacity=2 Steam=Steam
//             Prices 10 12 15                      # a list; or a line for each of its records: Rewards Id=3 Amount=1
//             OnServe Steam:Animated Play idle     # an event: target, operation, argument
//         object Steam active=no
//             Animated
//         object Lid from=Kitchen/Lid.txt          # another template, with some of its fields changed
//             SpriteRenderer Tint=#ff0000
//
// Fields that refer to objects or components hold a path from the top of the file ("Body/Head"), or from their own
// object when it begins with a dot (".", "./Head", "../Plate"). ":Class" picks a component of that class; without it
// the first one that fits is taken, also where the field wants an interface. Assets are named by their address, and a
// curve is written as values at times: Steam=0:0,0.4:1.2,1:1
//
// Whatever is wrong is logged with file and line when the template is read, all of it at once; the rest still works.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Data/TextTree.h"
#include "Engine/Stage/SceneObject.h"

namespace Engine {

class Template : public Asset {
public:
    static std::shared_ptr<Template> Read(std::string_view text, std::string address);
    ~Template() override;

    // A copy of the template's first object; its name ends in "(Clone)". Absent when the template is empty.
    Handle<SceneObject> Instantiate(Handle<SceneObject> parent = nullptr) const;
    // Sets the written fields of an object that exists already, and adds what it lacks. Its components keep their
    // identity and hear OnFieldsLoaded.
    void LoadInto(SceneObject& object) const;
    const std::vector<std::string>& Errors() const { return _errors; }

    // Where the assets come from that templates name: sprites, clips, data objects, other templates. It answers nothing
    // when there is no asset of that class at the address.
    using Resolver = std::function<std::shared_ptr<Asset>(const std::string& address, const std::type_info& type)>;
    static void SetResolver(Resolver resolver);

private:
    friend class Scene;
    friend class SceneObject;
    friend class TemplateReader;
    Template() = default;
    void MoveInto(Scene& scene);  // all objects, under their own names; the template is empty then
    static SceneObject* Copy(const SceneObject& source, Scene& scene, bool looksOnly);
    static SceneObject* CopyTree(const SceneObject& source, Scene& scene, bool looksOnly);

    TextTree _tree;
    std::vector<SceneObject*> _roots;  // never active; instances are copied from them
    std::vector<std::string> _errors;
};

}  // namespace Engine
