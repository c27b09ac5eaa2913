#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <functional>

class CCLabelQJ;
class CommandBase;
class ListView;
class NineSprite;
class Sprite;

/** Of players 1 to 5, of alliances 20 to 22. */
namespace RankingCategory
{
constexpr int dragons = 5;
constexpr int firstOfAlliances = 20;
constexpr int lastOfAlliances = 22;

/** Empty for any other number. */
std::string nameOf(int category);
} // namespace RankingCategory

/** What the rankings of alliances and of players have in common, down to the layout. */
class RankingView : public PopupBaseView, public LayoutOwner
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

protected:
    struct Kind
    {
        int category = 0;
        const char* valueHeader = "";
        std::function<CommandBase*()> makeRequest;
        const char* rules = "108106";
    };

    /** Sends the kind's request at once. */
    bool initRanking(const Kind& kind, const std::vector<int>& sheets);
    /** The list in the layout's node, in the server's order. */
    void addTable(const Size& rowSize, const std::function<size_t()>& count,
                  const std::function<TableViewCell*(int)>& fill);
    void getRankData();

    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_rankText;
    Bound<CCLabelQJ> m_rankTitle;
    Bound<CCLabelQJ> m_textTitle1;
    Bound<CCLabelQJ> m_textTitle2;
    Bound<Node> m_totalNode;
    CCSafeObject<ListView> m_tableView;

private:
    void onTipBtnClick(RefObject* sender, unsigned event);

    Kind m_kind;
};

/** A place in a ranking. The first three have a medal and a ground of their own. */
class RankingRow : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    void initRow(const char* layout);
    void showPlace(int index, bool isOwn);
    virtual void tapped() = 0;

    Bound<CCLabelQJ> m_numText;
    Bound<CCLabelQJ> m_text3;
    Bound<Node> m_headNode;

private:
    std::array<Bound<Sprite>, 3> m_numspr;
    Bound<Node> m_rankNode;
    Bound<Node> m_hintBGNode;
    Bound<Node> m_firstNode;
    Bound<Node> m_secondNode;
    Bound<Node> m_thirdNode;
    Bound<Node> m_normalNode;
    Bound<Node> m_selfNode;
};
