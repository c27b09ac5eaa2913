/*
 * Shows a fixed price list of what invitations bring, with four headings and sixteen lines of the
 * form "reward * count". The lines come from a constant table that init writes into the numbered
 * labels once the layout has bound them.
 */
#include "view/popup/friends/InviteRewardInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"

namespace
{
struct Line
{
    int label; // as the layout numbers them
    const char* text;
    int count;
};

// A null text marks the lines whose wording hundredGold puts together.
constexpr const char* gold = nullptr;
// Labels 5 to 20 occur once each, and the headings take 1 to 4, so all twenty are filled. A number
// outside 1 to 20 would write beyond m_infoLabel.
constexpr Line lines[] = {
    {5, gold, 1},  {13, "104000", 2}, {6, "104054", 1},  {14, "104297", 1}, //
    {7, gold, 2},  {15, "104148", 2}, {8, "104054", 1},  {16, "104297", 2}, //
    {9, gold, 3},  {17, "104148", 2}, {10, "104054", 2}, {18, "104297", 3}, //
    {11, gold, 5}, {19, "104138", 2}, {12, "104054", 3}, {20, "104297", 4},
};

/** "100 gold": the text's own number gives way to it. */
std::string hundredGold()
{
    // A text such as "{0} gold" splits into "{0" and " gold", which gives "100 gold". Without a
    // "}" just "100" remains.
    const std::vector<std::string> pieces = CCCommonUtils::splitString(localText("115169"), "}");
    return "100" + (pieces.size() > 1 ? pieces[1] : "");
}
} // namespace

InviteRewardInfoView* InviteRewardInfoView::create()
{
    return createWith<InviteRewardInfoView>(&InviteRewardInfoView::init);
}

bool InviteRewardInfoView::init()
{
    if (!load("InviteRewardInfoView"))
        return false;
    constexpr const char* headings[] = {"105064", "105065", "105066", "105067"};
    for (size_t i = 0; i < std::size(headings); ++i)
        m_infoLabel[i]->setString(localText(headings[i]));
    // Labels count from 1 and the array from 0: {5, gold, 1} goes to m_infoLabel[4] and reads "100
    // gold * 1".
    for (const Line& line : lines)
        m_infoLabel[line.label - 1]->setString((line.text ? localText(line.text) : hundredGold()) + " * " +
                                               std::to_string(line.count));
    return true;
}

bool InviteRewardInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).asFamily("m_infoLabel", m_infoLabel).MEMBERS(m_touchNode);
}
