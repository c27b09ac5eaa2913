/*
 * Tells Lua scripts which engine classes there are and what they can call on them. openEngine
 * registers each class after the base class it names. Members are bound directly where the C++
 * method fits, and through small lambdas where an overload must be picked, an argument may be left
 * out or a value needs checking. The userdata that scripts hold does not keep an object alive, so
 * scripts have retain and release, whose calls are counted in one table for all scripts.
 */
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/script/ScriptBinding.h"
#include "engine/script/ScriptLayout.h"
#include "engine/text/SystemLabel.h"

#include <map>

using Text = const std::string&;

/** How often scripts keep each object. They release no more than that: the rest belongs to the game. */
static std::map<RefObject*, int>& kept()
{
    // Never freed, so it still works while static objects are being destroyed at exit.
    static auto* made = new std::map<RefObject*, int>;
    return *made;
}

// Each entry in the table stands for real references on the object, one for each count. Both must
// change together, here and in release.
static void retain(RefObject* object)
{
    object->retain();
    ++kept()[object];
}

// Gives back one reference that a script took before; without one it does nothing. After two
// retains, two releases count down to 0 and remove the entry, and a third one leaves the object
// alone.
static void release(RefObject* object)
{
    const auto found = kept().find(object);
    if (found == kept().end())
        return;
    // The entry goes before the object is released. That release may destroy it, and a new object
    // at the same address must not inherit the count.
    if (--found->second == 0)
        kept().erase(found);
    object->release();
}

// The second argument of each ScriptClass is the name of its base class, empty for the root.
void ScriptBinding::openEngine(lua_State* state)
{
    ScriptClass<RefObject>(state, "")
        .addMember("retain", [](RefObject* object) { retain(object); })
        .addMember("release", [](RefObject* object) { release(object); });

    // Optional arguments fall back in the lambdas: setScale with 2 alone scales both ways by 2.
    ScriptClass<Node>(state, "RefObject")
        .add<&Node::create>("create")
        .addMember("setPosition", [](Node* node, float x, float y) { node->setPosition(x, y); })
        .addMember("getPosition", [](Node* node) { return node->getPosition(); })
        .addMember("setScale",
                   [](Node* node, float x, std::optional<float> y) { node->setScale(x, y.value_or(x)); })
        .addMember("getScale", [](Node* node) { return node->getScale(); })
        .add<&Node::setRotation>("setRotation")
        .add<&Node::getRotation>("getRotation")
        .addMember("setAnchorPoint", [](Node* node, Point anchor) { node->setAnchorPoint(anchor); })
        .addMember("setContentSize", [](Node* node, Size size) { node->setContentSize(size); })
        .addMember("getContentSize", [](Node* node) { return node->getContentSize(); })
        .add<&Node::setVisible>("setVisible")
        .add<&Node::isVisible>("isVisible")
        .addMember("setColor",
                   [](Node* node, Color3B color)
                   {
                       // Not every node has a colour. For those without one the call does nothing,
                       // and the same goes for setOpacity.
                       if (ColorProtocol* colored = node->asColored())
                           colored->setColor(color);
                   })
        .addMember("setOpacity",
                   [](Node* node, int opacity)
                   {
                       if (ColorProtocol* colored = node->asColored())
                           colored->setOpacity(static_cast<uint8_t>(std::clamp(opacity, 0, 255)));
                   })
        .addMember("addChild",
                   [](Node* node, Node* child, std::optional<int> z, std::optional<int> tag)
                   {
                       // The check must come first, as the defaults are read from the child
                       // itself. An order or tag that is left out keeps what the child already
                       // has, so a call with only a tag of 7 leaves its order as it was.
                       if (child)
                           node->addChild(child, z.value_or(child->getZOrder()),
                                          tag.value_or(child->getTag()));
                   })
        .addMember("removeFromParent", [](Node* node) { node->removeFromParent(); })
        .addMember("removeAllChildren", [](Node* node) { node->removeAllChildren(); })
        .add<&Node::getChildByTag>("getChildByTag")
        .add<&Node::getParent>("getParent")
        .add<&Node::setTag>("setTag")
        .add<&Node::getTag>("getTag");

    // loadSheet sits here for the scripts' convenience but makes no sprite: it adds frames to the
    // shared SpriteFrameCache and returns nothing.
    ScriptClass<Sprite>(state, "Node")
        .add("create", [](Text file) { return Sprite::create(file); })
        .add<&Sprite::createWithSpriteFrameName>("createWithSpriteFrameName")
        .add("loadSheet", [](Text file) { SpriteFrameCache::shared()->addSpriteFramesWithFile(file); })
        .add<&Sprite::setFlipX>("setFlipX")
        .add<&Sprite::setFlipY>("setFlipY");

    // Has a create of its own, with text, font and size where Sprite's takes a file.
    ScriptClass<SystemLabel>(state, "Sprite")
        .add("create", [](Text text, Text font, float size) { return SystemLabel::create(text, font, size); })
        .addMember("setString", [](SystemLabel* label, Text text) { label->setString(text); })
        .addMember("getString", [](SystemLabel* label) { return std::string(label->getString()); })
        .addMember("setDimensions", [](SystemLabel* label, Size size) { label->setDimensions(size); });

    ScriptClass<ParticleSystem>(state, "Node")
        .add("create", [](Text file) { return ParticleSystem::create(file); })
        .add<&ParticleSystem::stopSystem>("stopSystem")
        .add<&ParticleSystem::resetSystem>("resetSystem");

    // C++ tells the kinds of value apart by overloads of set; scripts do it by name, with setText
    // and setObject.
    ScriptClass<ValueDict>(state, "RefObject")
        .add("create", [] { return ValueDict::create(); })
        .addMember("setText", [](ValueDict* dict, Text key, Text text) { dict->set(key, text); })
        .addMember("setObject", [](ValueDict* dict, Text key, RefObject* value) { dict->set(key, value); })
        .addMember("getText", [](ValueDict* dict, Text key) { return dict->getText(key); })
        .addMember("getDict", [](ValueDict* dict, Text key) { return dict->getDict(key); })
        .addMember("getArray", [](ValueDict* dict, Text key) { return dict->getArray(key); })
        .addMember("getObject", [](ValueDict* dict, Text key) { return dict->get(key); })
        .add<&ValueDict::count>("count");

    // Indices are passed on as the script gives them, with no shift for Lua's habit of counting
    // from 1.
    ScriptClass<ValueArray>(state, "RefObject")
        .add<&ValueArray::create>("create")
        .addMember("addText", [](ValueArray* array, Text text) { array->add(text); })
        .addMember("addObject", [](ValueArray* array, RefObject* value) { array->add(value); })
        .addMember("getText", [](ValueArray* array, int index) { return array->getText(index); })
        .addMember("getDict",
                   [](ValueArray* array, int index) { return dynamic_cast<ValueDict*>(array->get(index)); })
        .add<&ValueArray::count>("count");

    ScriptClass<ScriptLayout>(state, "Node")
        .add<&ScriptLayout::getMember>("getMember")
        .add<&ScriptLayout::getLabel>("getLabel")
        .add<&ScriptLayout::onPress>("onPress")
        .add<&ScriptLayout::keepText>("keepText");

    // Only a name for scripts to load layouts by: the work is done by ScriptLayout::create, and no
    // other function is added here.
    ScriptClass<LayoutReader>(state, "RefObject").add<&ScriptLayout::create>("load");
}
