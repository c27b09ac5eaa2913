#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJTTF;
class Sprite;

/** A country's flag to pick. */
class CountryFlagCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A tap posts the notice with the code; the flag that any such notice names bears the mark. */
    static CountryFlagCell* create(const std::string& code, bool isChosen, Node* touchArea,
                                   const std::string& notice);
    void setData(const std::string& code, bool isChosen, Node* touchArea, const std::string& notice);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& code, bool isChosen, Node* touchArea, const std::string& notice);
    void clickHead(RefObject* code);

    std::string m_code;
    std::string m_notice;
    Node* m_touchArea = nullptr; // an ancestor
    CCSafeObject<Sprite> m_flag;
    Bound<Node> m_head;
    Bound<Node> m_selectNode;
    Bound<Node> m_clickNode;
    Bound<CCLabelQJTTF> m_nameTxt;
};
