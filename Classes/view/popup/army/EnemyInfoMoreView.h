#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class CCLabelQJ;
class EnemyInfo;
class NineSprite;
class ScrollView;

// The rows are centred on their y, and take no touches.

/** A line of text behind a bullet. */
class EnemyMsgCell : public Node
{
public:
    static EnemyMsgCell* create(const std::string& text);

private:
    bool init(const std::string& text);
};

/** An icon with a caption. */
class ItemMsgCell : public Node, public LayoutOwner
{
public:
    static ItemMsgCell* create(const std::string& icon, const std::string& caption);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& icon, const std::string& caption);

    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_msgLabel;
};

/** A name and a value on a bar. */
class ItemMsgCell2 : public Node
{
public:
    static ItemMsgCell2* create(const std::string& name, const std::string& value);

private:
    bool init(const std::string& name, const std::string& value);
};

class ResUpTitleCell : public Node, public LayoutOwner
{
public:
    static ResUpTitleCell* create(const std::string& text);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& text);

    Bound<CCLabelQJ> m_titleLabel;
};

/** All that is known of an incoming march, as a plain list. No screen opens it: see `NewEnemyInfoMoreView`.
 */
class EnemyInfoMoreView : public PopupBaseView, public LayoutOwner
{
public:
    /** The index counts the marches that are left when an arrived one has been dropped. */
    static EnemyInfoMoreView* create(int enemyIndex, int buildKey);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int enemyIndex);
    void updateInfo();
    void addStrengths(const EnemyInfo& enemy);
    void addMarch(const EnemyInfo& enemy);
    /** Above the rows so far. */
    void addRow(Node* row, int indent, int step);
    void addText(const std::string& text);
    void addCount(int id, int count);

    int m_enemyIndex = 0;
    int m_nextY = 0;
    Bound<Node> m_infoList;
    Bound<NineSprite> m_buildBG;
    CCSafeObject<ScrollView> m_scrollView;
};
