#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class ValueDict;

/** A flag to choose, with a frame round the chosen one. */
class FlagCell : public TableViewCell
{
public:
    static FlagCell* create(int index, int selected);
    void setData(int index, int selected);
    void setFramed(bool framed);

private:
    bool init(int index, int selected);
};

/** The alliance's flags to look at, and for those who may, to choose from. */
class AllianceCheckView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceCheckView* create();
    ~AllianceCheckView() override;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int groups = 9;

    void showFlag(const std::string& picture);
    void openFlagList();
    void select(int index);
    void showWhole(int index);
    void setFramed(int index, bool framed);
    void close();
    void onChangeClick(RefObject* sender, unsigned event);
    void onCancleClick(RefObject* sender, unsigned event);
    void saveSuccess(ValueDict* params);

    Bound<Node> m_icon;
    Bound<Node> m_clickNode;
    Bound<Node> m_flagList;
    Bound<Button> m_btnChange;
    Bound<Button> m_btnCancle;
    Bound<CCLabelQJ> m_goldTxt;
    Bound<CCLabelQJ> m_btnTxt;
    Bound<Sprite> m_goldSpr;
    // Buttons of an older form of this popup, hidden
    std::array<CCSafeObject<Node>, groups> m_node;
    std::array<CCSafeObject<Node>, groups> m_btnNode;
    std::array<CCSafeObject<CCLabelQJ>, groups> m_nameText;
    std::array<CCSafeObject<Node>, groups - 1> m_nodeClick;

    std::string m_chosen; // what the alliance's record and the server call it
    int m_selected = -1;
    CCSafeObject<ListView> m_list;
};
