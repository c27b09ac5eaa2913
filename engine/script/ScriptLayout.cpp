/*
 * Ties a layout read from a file to script functions known by name. Named nodes arrive through
 * onAssignCCBMemberVariable; onPress and keepText look them up later and remember a function and a
 * text for them. A touch or the timer then calls the function through the ScriptEngine.
 */
#include "engine/script/ScriptLayout.h"

#include "engine/control/Control.h"
#include "engine/director/Director.h"
#include "engine/layout/LayoutReader.h"
#include "engine/script/ScriptEngine.h"
#include "engine/text/SystemLabel.h"

ScriptLayout* ScriptLayout::create(const std::string& file)
{
    return createWith<ScriptLayout>(&ScriptLayout::init, file);
}

bool ScriptLayout::init(const std::string& file)
{
    Node* root = LayoutReader::create()->readNodeGraphFromFile(file, this, Director::shared()->getWinSize());
    if (!root)
        return false;
    setContentSize(root->getContentSize());
    addChild(root);
    return true;
}

bool ScriptLayout::onAssignCCBMemberVariable(RefObject* /*target*/, const char* name, Node* node)
{
    // When a name comes twice, the later node counts.
    m_members[name] = node;
    return true;
}

Node* ScriptLayout::getMember(const std::string& name) const
{
    const auto found = m_members.find(name);
    return found == m_members.end() ? nullptr : found->second.get();
}

SystemLabel* ScriptLayout::getLabel(const std::string& name) const
{
    return dynamic_cast<SystemLabel*>(getMember(name));
}

void ScriptLayout::onPress(const std::string& name, const std::string& function,
                           std::optional<std::string> argument)
{
    auto* button = dynamic_cast<Control*>(getMember(name));
    if (!button)
        return;
    // Calling this again for a button replaces its function and text. Without a text the function
    // still gets one argument, an empty one.
    m_calls[button] = {function, argument.value_or("")};
    button->addTargetWithActionForControlEvents(this, &ScriptLayout::pressed, ControlEvent::touchUpInside);
}

void ScriptLayout::pressed(RefObject* button, unsigned /*event*/)
{
    // A copy, since the script may call onPress for this very button and overwrite the entry
    // during the call.
    const auto [function, argument] = m_calls[button];
    ScriptEngine::shared()->call(function, {argument});
}

void ScriptLayout::keepText(const std::string& name, const std::string& function, const std::string& argument)
{
    m_texts[name] = {function, argument};
    schedule(&ScriptLayout::updateTexts, 1);
    updateTexts(0);
}

void ScriptLayout::updateTexts(float /*seconds*/)
{
    // Only a text is shown: a function that answers a number or nil empties the label.
    for (const auto& [name, call] : m_texts)
        if (SystemLabel* label = getLabel(name))
            label->setString(ScriptEngine::shared()->call(call.first, {call.second}, 1)[0].text());
}
