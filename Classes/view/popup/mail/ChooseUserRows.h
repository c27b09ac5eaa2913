#pragma once

#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/AllianceInfoMember.h"

#include <string>
#include <vector>

class CCLabelQJTTF;
class NineSprite;
class Sprite;

/** The members of one rank. */
struct ChooseUserNodeItem
{
    int rank = 0;
    std::string name;
    std::vector<AllianceInfoMember> members;
    bool open = false;
};

/** A rank's heading and, while it is open, its members. It takes touches only inside `bounds`. */
class ChooseUserNode : public TableViewCell, public TouchDelegate
{
public:
    static ChooseUserNode* create(const ChooseUserNodeItem& item, Node* bounds);
    static int heightOf(const ChooseUserNodeItem& item);
    void setData(const ChooseUserNodeItem& item, Node* bounds);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const ChooseUserNodeItem& item, Node* bounds);

    int m_rank = 0;
    Node* m_bounds = nullptr; // an ancestor
    // Children
    NineSprite* m_header = nullptr;
    CCLabelQJTTF* m_title = nullptr;
    Node* m_members = nullptr;
};

/** A member and his check box. */
class ChooseUserCell : public Node, public TouchDelegate
{
public:
    static ChooseUserCell* create(const AllianceInfoMember& member, bool showLine, Node* bounds);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const AllianceInfoMember& member, bool showLine, Node* bounds);
    void addHead(const AllianceInfoMember& member);

    std::string m_uid;
    Node* m_bounds = nullptr; // an ancestor
    // Children
    Sprite* m_checkBox = nullptr;
    Sprite* m_checkMark = nullptr;
};
