#pragma once

#include "Ext/Bindings.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;

/** One figure of a building: an icon, its name and its value. */
class BuildResCell : public Node, public LayoutOwner
{
public:
    /** What the help button of a row explains. */
    enum Help
    {
        noHelp = 0,
        storage = 1,
        upkeep = 2,
        tax = 3,
        hospitalBeds = 4,
        soldiersAtOnce = 5,
        wounded = 6
    };

    /** Without an icon the resource's is taken. A text replaces the number. */
    static BuildResCell* create(int resType, const std::string& name, int value, const std::string& icon = "",
                                const std::string& valueText = "", int helpType = noHelp);
    /** Behind the value. */
    void setOtherInfo(const std::string& text);
    void offSetMsgX(int distance);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int resType, const std::string& name, int value, const std::string& icon,
              const std::string& valueText, int helpType);
    void onHelpBtnClick(RefObject* sender, unsigned event);

    Bound<NineSprite> m_bg;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_valueLabel;
    Bound<CCLabelQJ> m_addLabel;
    Bound<Button> m_helpBtn;
    int m_helpType = noHelp;
};
