#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class ValueArray;
class ValueDict;

/** A kind of gift that the king may give away. */
class KingsGiftInfo : public RefObject
{
public:
    static KingsGiftInfo* create();
    virtual bool init() { return true; }
    bool isLeft() const { return total > usedCount; }

    std::string presentId;
    std::string pDialogId; // the text id of its name
    std::string rewardId;
    CCSafeObject<ValueArray> reward; // null when the server names none
    int usedCount = 0;
    int total = 0;
};

/** A gift. The king's tap on its button picks who gets it. */
class KingsGiftCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static KingsGiftCell* create(KingsGiftInfo* gift);
    /** On a telephone. */
    static int heightFor(const KingsGiftInfo& gift);
    void setData(KingsGiftInfo* gift);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(KingsGiftInfo* gift);
    void refreshView();
    void addIcon(RefObject* reward, const Point& place);
    void addBG(int height);

    CCSafeObject<KingsGiftInfo> m_gift;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_numText;
    Bound<Node> m_iconContainer;
    Bound<Button> m_giftBtn;
    Bound<Node> m_titleNode;
    Bound<Node> m_cellBGNode;
    Bound<NineSprite> m_sprItemBG;
};

/** What the king has to give. Everybody may look. */
class KingsGiftView : public PopupBaseView, public LayoutOwner
{
public:
    static KingsGiftView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    void getData();
    void getDataBack(ValueDict* reply);
    void onIntroClick(RefObject* sender, unsigned event);
    void onHistoryClick(RefObject* sender, unsigned event);

    std::vector<CCSafeObject<KingsGiftInfo>> m_gifts;
    CCSafeObject<ListView> m_table;
    Bound<Node> m_listContainer;
    Bound<Node> m_downNode;
    Bound<NineSprite> m_buildBG;
    Bound<Button> m_introBtn;
    Bound<Button> m_historyBtn;
    Bound<Node> m_bgContainer;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<CCLabelQJ> m_titleTxt; // on tablets only
};
