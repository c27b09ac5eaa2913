#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/titans/QBTitansRoles.h"

#include <string>
#include <vector>

class CCLabelQJ;
class ListView;
class NineSprite;

/** A friend's attack beside the player's own. */
class QBTitansFriendRankUICell : public TableViewCell, public LayoutOwner
{
public:
    static QBTitansFriendRankUICell* create(const QBTitansFriendVO& helper);
    void setData(const QBTitansFriendVO& helper);
    /** The picture is a frame's name. */
    void setBar(int value, int total, const std::string& name, bool show, const std::string& picture);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const QBTitansFriendVO& helper);

    Bound<CCLabelQJ> m_timeTTF; // the name
    Bound<CCLabelQJ> m_progressTxt;
    Bound<NineSprite> m_progress;
    Bound<NineSprite> m_progressBG;
    Bound<Node> m_pNodeImg;
};

/** The friends who help against the titans, the strongest first. */
class QBTitansFriendRankUI : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static QBTitansFriendRankUI* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_pLblTitle;
    Bound<Node> m_pFireNodeLeft;
    Bound<Node> m_pFireNodeRight;
    Bound<Node> m_bg;
    Bound<Node> m_pNodeList;
    CCSafeObject<ListView> m_table;
    std::vector<QBTitansFriendVO> m_friends; // as they were at its opening
};
