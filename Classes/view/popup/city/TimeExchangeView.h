#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "view/shapes/WaitSign.h"

#include <map>
#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class Sprite;
class Touch;
class ValueDict;

/** The port's rewards for the time online, which are taken one after the other. */
class TimeExchangeView : public Node, public LayoutOwner
{
public:
    /** Each row closes its description. */
    static constexpr const char* hideDescriptions = "msg.hide.rwddes.node";

    static TimeExchangeView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    void generateData(RefObject* unused);
    void requestData(RefObject* unused);
    void onEnterFrame(float seconds);
    void resetTabviewPos();
    void onClickTipBtn(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<Button> m_tipBtn;
    Bound<CCLabelQJ> m_infoLabel;
    CCSafeObject<ListView> m_tabView;
    int m_levelCount = 0;
    bool m_dataReady = true; // false from a question to its reply
    int m_maxRwdLv = 0;      // reached when the list was last filled
};

/** The box of one level. */
class TimeExchangeCell : public TableViewCell, public LayoutOwner
{
public:
    static TimeExchangeCell* create(int level);
    void setData(int level);
    /** Describes the touched item. */
    void cellTouchEnded(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    struct RewardPlace
    {
        Bound<Node> picNode;
        Bound<Sprite> picBG;
        Bound<Sprite> numBG;
        Bound<CCLabelQJ> numLabel;
        Bound<Node> touchNode;
    };

    using TableViewCell::init;
    bool init(int level);
    void clear();
    void showBox();
    void showRewards();
    void showReward(int index, const ValueDict* reward);
    /** Those after the next one but one keep their rewards secret. */
    bool isSecret() const;
    void onTimer(float seconds);
    void setDesNode(int index);
    void hideDesNode(RefObject* unused);
    void onClickRwdBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_nameLabel;
    Bound<NineSprite> m_nameLabelBg;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Node> m_picNode;
    Bound<Button> m_rwdBtn;
    RewardPlace m_places[2];
    Bound<Node> m_desNode;
    Bound<CCLabelQJ> m_desName;
    Bound<CCLabelQJ> m_desLabel;
    int m_level = 0;
    WaitSign m_wait;                      // until the boxes are shown anew
    std::map<int, std::string> m_itemIds; // of the rewards that are items
};
