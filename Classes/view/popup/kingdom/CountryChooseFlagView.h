#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJTTF;
class ListView;
class Sprite;
class ValueDict;

/** A banner to choose. */
class CountryFlagCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A banner is the chosen one now: its code. */
    static constexpr const char* chosen = "select_banner_cell";

    static CountryFlagCell* create(const std::string& code, bool isChosen, Node* touchArea);
    void setData(const std::string& code, bool isChosen, Node* touchArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& code, bool isChosen, Node* touchArea);
    void clickHead(RefObject* code);

    std::string m_code;
    Node* m_touchArea = nullptr; // an ancestor
    CCSafeObject<Sprite> m_flag;
    Bound<Node> m_head;
    Bound<Node> m_selectNode;
    Bound<Node> m_clickNode;
    Bound<CCLabelQJTTF> m_nameTxt;
};

/** The king gives his kingdom a banner. */
class CountryChooseFlagView : public PopupBaseView, public LayoutOwner
{
public:
    static CountryChooseFlagView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    void getFlagSuccess(ValueDict* reply);
    void onPicClick(RefObject* code);
    void onChangeClick(RefObject* sender, unsigned event);
    void confirmFun();
    void changeSuccess(RefObject* result);

    std::vector<std::string> m_flags; // codes
    std::string m_selected;
    std::string m_inUse;
    CCSafeObject<ListView> m_grid;
    Bound<Node> m_listContainer;
    Bound<Button> m_changeBtn;
    Bound<Node> m_viewBg;
};
