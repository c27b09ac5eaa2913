#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class AllianceEventInfo;
class AllianceInfo;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class Sprite;

/** A function of the alliance, with the number of what waits there for the player. */
class AllianceFunCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    enum Type
    {
        war = 1,
        signIn = 2,
        science = 3,
        shop = 4,
        help = 5,
        commentBoard = 6,
        territory = 7
    };

    /** It scrolls inside the area, and takes touches only there. */
    static AllianceFunCell* create(const std::string& title, AllianceInfo* info, const std::string& iconName,
                                   Node* touchArea, int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& title, AllianceInfo* info, const std::string& iconName, Node* touchArea,
              int type);
    void updateNum(RefObject* object);
    int waiting() const;
    void clickHandle();

    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_iconNode;
    Bound<Node> m_renderBG;
    Bound<Node> m_helpNumNode;
    Bound<CCLabelQJ> m_helpNumTxt;
    Node* m_touchArea = nullptr; // an ancestor
    CCSafeObject<AllianceInfo> m_allianceInfo;
    int m_type = 0;
};

/** A piece of news: its text in a bubble, and above it the time, unless the row above is nearly as old. */
class AllianceEventCell : public TableViewCell, public LayoutOwner
{
public:
    static AllianceEventCell* create(AllianceEventInfo* event, AllianceEventInfo* newer);
    void setData(AllianceEventInfo* event, AllianceEventInfo* newer);
    /** Shows an event with its text cut short. */
    void showCell(AllianceEventInfo* event);
    bool checkIsEventInSide(Touch* touch) const;
    /** What it shows after a tap, and then calls that with the event. */
    void flash(RefObject* target, NoticeHandler then);
    AllianceEventInfo* getEvent() const { return m_eventInfo; }

    static std::string textOf(AllianceEventInfo* event);
    /** Of the bubble round a text. */
    static int heightOf(const CCLabelQJTTF* text);
    static bool hasTime(const AllianceEventInfo* event, const AllianceEventInfo* newer);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(AllianceEventInfo* event, AllianceEventInfo* newer);
    void show(const std::string& text);
    void layOut();

    Bound<NineSprite> m_clickBg;
    CCSafeObject<AllianceEventInfo> m_eventInfo;
    Bound<Node> m_moveNode;
    Bound<Node> m_icon;
    Bound<NineSprite> m_cellBg;
    Bound<Sprite> m_arrow;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJTTF> m_contentTxt;
    Bound<Node> m_node1;
    Bound<Node> m_node2; // with the time
};
