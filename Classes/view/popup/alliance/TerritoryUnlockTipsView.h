#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class NineSprite;
class Sprite;
class ValueDict;

/** What the alliance still lacks for a further fortress. */
class TerritoryUnlockTipsView : public PopupBaseView, public LayoutOwner
{
public:
    /** The fortress by its name and its number among the alliance's. */
    static TerritoryUnlockTipsView* create(const std::string& name, int territoryNum);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    static constexpr int conditionCount = 3;

    bool init(const std::string& name, int territoryNum);
    void showConditions(const ValueDict* row, int territoryNum);
    void showProgress(int condition, double current, double needed);

    // By condition: members, power and science points
    Bound<CCLabelQJ> m_lockLabel[conditionCount];
    Bound<CCLabelQJ> m_conditionLabel[conditionCount];
    Bound<NineSprite> m_bar[conditionCount];
    Bound<Sprite> m_lbar[conditionCount]; // the bar's ends
    Bound<Sprite> m_rbar[conditionCount];
    Bound<Node> m_icon[conditionCount];
    Bound<Node> m_node[conditionCount];
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_tipLabel;
    Bound<Node> m_touchNode;
};
