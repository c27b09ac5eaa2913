#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class NineSprite;

/** What one bonus of a fortress does. */
class TerritoryFunctionCell : public Node, public LayoutOwner
{
public:
    static TerritoryFunctionCell* create(const std::string& effectId, bool isAtWork);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& effectId, bool isAtWork);

    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<Node> m_picNode;
};

/** The bonuses that an alliance has of a fortress. */
class TerritoryFunctionView : public PopupBaseView, public LayoutOwner
{
public:
    /** The state is the fortress's: until it stands, its bonuses are grey. */
    static TerritoryFunctionView* create(int territoryState);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int territoryState);
    void fitToWindow();

    Bound<Node> m_infoList;
    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<Node> m_viewBg2;
};
