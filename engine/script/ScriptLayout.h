#pragma once

#include "engine/base/WeakNode.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/node/Node.h"
#include "engine/script/ScriptBinding.h"

#include <map>
#include <string>

/** A layout in a script's hands: it finds the nodes with names, and has buttons call the scripts' functions.
 */
class ScriptLayout : public Node, public LayoutOwner
{
public:
    /** Null when the file can't be read. */
    static ScriptLayout* create(const std::string& file);

    Node* getMember(const std::string& name) const;
    SystemLabel* getLabel(const std::string& name) const;
    /** A press calls the global function, with the text if there is one. */
    void onPress(const std::string& name, const std::string& function, std::optional<std::string> argument);
    /** The label shows what the global function answers to the text: now, and from second to second. */
    void keepText(const std::string& name, const std::string& function, const std::string& argument);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& file);
    void pressed(RefObject* button, unsigned event);
    void updateTexts(float seconds);

    std::map<std::string, WeakNode> m_members;
    std::map<RefObject*, std::pair<std::string, std::string>> m_calls;  // function and text, by button
    std::map<std::string, std::pair<std::string, std::string>> m_texts; // the same by label
};

template <>
inline constexpr const char* scriptType<ScriptLayout> = "Layout";
