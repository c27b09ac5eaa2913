/*
 * Lays out one titled section that holds a grid of pictures or of switches. After load, each
 * filling starts with beginPictures or beginSwitches, which undo the previous one, and goes on
 * with addToGrid; fitPictures then adapts the ground to the lines.
 */
#include "view/popup/settings/SettingsSection.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/draw/NineSprite.h"

static constexpr float usualPlace = 109;

SettingsSection::SettingsSection() = default;

SettingsSection::~SettingsSection() = default;

int SettingsSection::Grid::lastLine(size_t entries) const
{
    // Lines count from 0: 7 entries in 3 columns give 2. The cast comes before the subtraction
    // because 0 - 1 would wrap around in size_t.
    return (static_cast<int>(entries) - 1) / columns;
}

float SettingsSection::heightFor(int lastLine)
{
    // Two lines fit the usual height, so lastLine 3 adds two picture heights.
    return usualHeight + (lastLine > 1 ? static_cast<float>(lastLine - 1) * pictures.height : 0);
}

bool SettingsSection::load()
{
    loadLayout(this, "LanguageTranslationCell");
    // Kept before fitPictures can change it, so that begin can restore it.
    m_groundHeight = m_listBG->getContentSize().height;
    return true;
}

void SettingsSection::begin(const std::string& title)
{
    m_listNode->removeAllChildren();
    m_totalNode->setPositionY(usualPlace);
    m_listBG->setContentSize({m_listBG->getContentSize().width, m_groundHeight});
    m_translationTitle->setString(title);
}

void SettingsSection::beginPictures(const std::string& title)
{
    begin(title);
    m_translationDes->setVisible(false);
    m_listNode->setPosition(-291, 82);
}

void SettingsSection::beginSwitches(const std::string& title, const std::string& explanation)
{
    begin(title);
    m_translationDes->setVisible(true);
    m_translationDes->setString(explanation);
    // Uses the label's height, which depends on the text, so it has to follow setString.
    m_listNode->setPosition(-243, m_translationDes->getPositionY() -
                                      m_translationDes->getContentSize().height - switches.height);
}

void SettingsSection::addToGrid(Node* entry, const Grid& grid)
{
    // The children already there give the place: with 3 columns, the fifth entry has place 4 and
    // lands in column 1, one line down.
    const int place = m_listNode->getChildrenCount();
    entry->setPosition(static_cast<float>(place % grid.columns) * grid.width,
                       -static_cast<float>(place / grid.columns) * grid.height);
    m_listNode->addChild(entry);
}

void SettingsSection::fitPictures(int lastLine)
{
    const float growth = static_cast<float>(lastLine - 1) * pictures.height;
    m_listBG->setContentSize({m_listBG->getContentSize().width, growth + 332});
    m_totalNode->setPositionY(growth + usualPlace);
}

bool SettingsSection::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_translationTitle, m_translationDes, m_listNode, m_totalNode, m_listBG);
}
