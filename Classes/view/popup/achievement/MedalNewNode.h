#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <vector>

class CCLabelQJ;
class ListView;
class MedalInfo;
class Sprite;

/** A player's medals, three to a shelf. On his own wall he picks the one that his profile shows. */
class MedalNewNode : public Node, public LayoutOwner
{
public:
    enum Type
    {
        own = 0,
        anotherPlayers = 1
    };

    static MedalNewNode* create(int type);
    void reloadData(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;

    Bound<Node> m_listNode;

private:
    bool init(int type);
    std::vector<std::string> shelf(int row) const;

    Bound<CCLabelQJ> m_rdMsgLabel;
    std::vector<std::string> m_medalIds;
    CCSafeObject<ListView> m_table;
    int m_type = own;
};

/** A shelf. */
class MedalNewNodeCell : public TableViewCell
{
public:
    static MedalNewNodeCell* create(const std::vector<std::string>& ids, int type);
    void setData(const std::vector<std::string>& ids, int type);

private:
    bool init(const std::vector<std::string>& ids, int type);
};

class MedalCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Posted when the player picks one: the frames of all others go. No object. */
    static constexpr const char* picked = "MEDALCELL_TOUCH";

    static MedalCell* create(const std::string& id, int type);
    void setData(const std::string& id, int type);
    void addParticle();
    void touchCallBack(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& id, int type);
    /** The controller's, which is filled anew now and then; an empty one when it is gone. */
    const MedalInfo& info() const;
    void showName();
    void showStars();
    static Node* getParentTouchNode();

    Bound<Sprite> m_medalIcon;
    Bound<CCLabelQJ> m_nameTTF;
    Bound<CCLabelQJ> m_speStarTTF;
    Bound<Node> m_speStarNode;
    Bound<Node> m_starNode;
    Bound<Node> m_touchNode;
    Bound<Sprite> m_rectSp;
    std::string m_id;
    int m_type = MedalNewNode::own;
    float m_nameY = 0; // as the layout has it
};
