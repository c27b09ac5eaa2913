#pragma once

#include "Ext/Bindings.h"
#include "engine/text/Alignment.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class NineSprite;

/** What a box holds. Its opener adds it to the scene and takes it away; it swallows touches meanwhile. */
class StoreMallCellTip : public PopupBaseView, public LayoutOwner
{
public:
    /** The rewards read "id;count|id;count". Width and alignment change nothing. */
    static StoreMallCellTip* create(const std::string& rewards, const std::string& title, float width,
                                    HorizontalAlignment alignment);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& rewards, const std::string& title);

    Bound<Node> m_rewardList;
    Bound<NineSprite> m_rewardBG;
    Bound<CCLabelQJ> m_titleName;
};

/** One of these things, with its name and count. */
class StoreMallCellTipReward : public Node, public LayoutOwner
{
public:
    /** Every other kind is a type of resource. */
    static constexpr int item = 7;
    static constexpr int shippedItem = 8; // its picture is never in a downloaded pack

    /** `extra` changes nothing. */
    static StoreMallCellTipReward* create(int kind, int id, int count, int extra, bool gray);
    void setData(int kind, int id, int count, int extra, bool gray);
    Node* getPicNode() const { return m_picNode; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int kind, int id, int count, int extra, bool gray);

    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameText, m_numText;
};
