#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class NineSprite;
class ScrollView;

/** The month cards: one to buy, or its reward of the day. */
class MonthCardView : public PopupBaseView, public LayoutOwner
{
public:
    static constexpr const char* refresh = "msg.refresh.month.card.view"; // a notice with the card's id

    static MonthCardView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void fitWindow(const Size& layout);
    void generateData();
    void refreshData(RefObject* cardId);

    std::vector<std::string> m_cardIds;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_BGNode, m_infoList;
};
