#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class NineSprite;
class ScrollView;
struct ResourceIncome;

/** Where the income of a resource comes from: its bonuses, then its buildings, the highest first. */
class MainCityMoreView : public PopupBaseView, public LayoutOwner
{
public:
    /** The first number changes nothing. */
    static MainCityMoreView* create(int unused, int resType);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    /** Back to the castle. */
    void doWhenClose() override;

private:
    bool init(int resType);
    void updateInfo();
    void addBuildings(const ResourceIncome& income);
    void addBonuses(const ResourceIncome& income, int boost, float total);
    void place(Node* row, float x, float height);

    Bound<NineSprite> m_buildBG;
    Bound<Node> m_infoList;
    int m_resType = 0;
    Bound<ScrollView> m_scrollView;
    float m_rowY = 0; // where the next row goes
};

/** All of the income. */
class ResMoreInfoCell : public Node, public LayoutOwner
{
public:
    static ResMoreInfoCell* create(int resType, const std::string& unused, int base, int bonus);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int resType, int income);

    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_valueLabel;
    Bound<CCLabelQJ> m_effLabel;
    Bound<CCLabelQJ> m_hLabel;
    Bound<Node> m_picNode;
};

/** A bonus, and a bar that shows its share of the total. */
class TmpInfoCell : public Node, public LayoutOwner
{
public:
    static TmpInfoCell* create(const std::string& title, const std::string& valueText, float value,
                               float total);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title, const std::string& valueText, float share);

    Bound<CCLabelQJ> m_msg1Label;
    Bound<CCLabelQJ> m_msg2Label;
    Bound<NineSprite> m_bar;
    Bound<NineSprite> m_bgFrame;
};

class TmpMsgCell : public Node, public LayoutOwner
{
public:
    static TmpMsgCell* create(const std::string& title, const std::string& valueText);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title, const std::string& valueText);

    Bound<CCLabelQJ> m_msg1Label;
    Bound<CCLabelQJ> m_msg2Label;
};
