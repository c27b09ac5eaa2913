/*
 * Builds the item catalogue and its ordered id lists from the game's tables, then keeps the
 * player's stock in the same records. The constructor reads the tables, so the catalogue is there
 * from the first getInstance on, and initToolData adds the counts later. The lists hold ids only;
 * the records themselves live in m_toolInfos. Changes through addTool and pushAddTool are followed
 * by a toolChange notice, while initToolData posts none.
 */
#include "controller/ToolController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>

static OnlyOne<ToolController> instance;

ToolController* ToolController::getInstance()
{
    return instance.get([] { return new ToolController; });
}

void ToolController::purgeData()
{
    instance.end();
}

ToolController::ToolController()
{
    loadStatuses();
    loadTools();
}

ToolController::~ToolController() = default;

// The tables

void ToolController::loadStatuses()
{
    for (const ValueDict* status : rowsOf("status"))
    {
        if (status->has("md5") && status->getInt("type2") == ToolInfo::citySkinStatus)
            addCustomSkin(status);
        // Integer division puts the groups 1200 to 1299 together under 12.
        m_statusGroups[status->getInt("group") / 100].push_back(status->getInt("id"));
    }
}

/** The parts before and after the first ";". */
static std::pair<std::string, std::string> halves(const std::string& text)
{
    const size_t middle = text.find(';');
    // Without a ";" both parts would be the whole text, because npos + 1 wraps round to 0. The
    // caller makes sure that there is one.
    return {text.substr(0, middle), text.substr(middle + 1)};
}

/** A skin has a pack for the world map, and may have one for the city, behind a ";". */
void ToolController::addCustomSkin(const ValueDict* status)
{
    const std::string art = status->getText("effectart");
    const std::string md5 = status->getText("androidmd5");
    const bool hasCity = art.find(';') != std::string::npos;
    // Art for two packs with a checksum for only one drops the whole skin, so a stored city pack
    // has its own checksum text.
    if (!status->has("effectart") || md5.empty() || (hasCity && md5.find(';') == std::string::npos))
        return;
    ToolCustomSkin skin;
    skin.worldSkin = art;
    skin.worldMd5 = md5;
    if (hasCity)
    {
        std::tie(skin.worldSkin, skin.citySkin) = halves(art);
        std::tie(skin.worldMd5, skin.cityMd5) = halves(md5);
    }
    skin.inCityPt = status->getText("inCityPt");
    skin.outCityPt = status->getText("outCityPt");
    m_customSkins[status->getInt("id")] = skin;
}

void ToolController::loadTools()
{
    for (ValueDict* row : rowsOf("goods"))
    {
        const int id = row->getInt("id");
        // The record must be in the map before any insertOrdered, which looks up the sort value
        // there by id.
        const ToolInfo& tool = m_toolInfos[id] = ToolInfo(row);
        insertOrdered(m_typeTools[tool.type], id, &ToolInfo::orderNum);
        if (tool.priceAll > 0)
            insertOrdered(m_allianceTools, id, &ToolInfo::allianceOrder);
        if (tool.pageHot > 0)
            insertOrdered(m_hotTools, id, &ToolInfo::pageHot);
        if (tool.page >= 1 && tool.page <= 4)
            insertOrdered(m_pageTools[tool.page], id, &ToolInfo::orderNum);
        if (tool.make[0] > 0)
            m_makeTools.push_back(id);
        const bool hasStorePage = tool.pages >= 1 && tool.pages <= 3;
        insertOrdered(m_storeTools[hasStorePage ? tool.pages : 0], id, &ToolInfo::storeOrder);
    }
    // The map runs through its pages in ascending order, so page 1 leads the bag. This has to wait
    // until all rows are sorted in.
    for (const auto& [page, tools] : m_pageTools)
        m_bagTools.insert(m_bagTools.end(), tools.begin(), tools.end());
    m_materials = m_typeTools[ToolInfo::material];
}

void ToolController::insertOrdered(Ids& list, int id, int ToolInfo::*order)
{
    const auto orderOf = [&](int listed) { return m_toolInfos[listed].*order; };
    // The list must already be ordered by the same field. Putting 3 into 1, 3, 3, 5 places it
    // before the 5, so equal items keep the order of the table.
    list.insert(std::ranges::upper_bound(list, orderOf(id), {}, orderOf), id);
}

// The log-in data

void ToolController::initToolData(ValueDict* data)
{
    for (ValueDict* entry : data->records("items"))
    {
        // Uses find, so an id that the catalogue lacks is skipped and gets no empty record.
        const auto tool = m_toolInfos.find(entry->getInt("itemId"));
        if (tool != m_toolInfos.end())
            tool->second.SetInfoFromServer(entry, true);
    }
    // The comparison goes through getInstance, which can't serve while the constructor is still
    // running; hence the sorting here and not in loadTools. Equal items keep their order.
    std::ranges::stable_sort(m_makeTools, sortMakeTool);
}

void ToolController::initToolReward(ValueDict* data)
{
    // Replaces all rewards, so a pointer from findToolRewards must not be kept beyond this call.
    m_toolRewards.clear();
    for (const ValueDict* entry : data->records("store"))
        for (ValueDict* row : entry->records("reward"))
            m_toolRewards[entry->getInt("id")].emplace_back(row);
}

std::vector<ToolRewardInfo>* ToolController::findToolRewards(int itemId)
{
    const auto found = m_toolRewards.find(itemId);
    return found == m_toolRewards.end() ? nullptr : &found->second;
}

// The stock

ToolInfo& ToolController::getToolInfoById(int itemId)
{
    return m_toolInfos[itemId];
}

void ToolController::addTool(int itemId, int count, const std::string& uuid)
{
    ToolInfo& tool = getToolInfoById(itemId);
    tool.setCNT(count);
    // An empty uuid leaves the known one in place; giveBack relies on this.
    if (!uuid.empty())
        tool.uuid = uuid;
    post(toolChange, itemId);
}

void ToolController::giveBack(int itemId, int count)
{
    // addTool expects a total: with 5 in stock, giving back 2 passes 7.
    addTool(itemId, getToolInfoById(itemId).getCNT() + count, "");
}

void ToolController::pushAddTool(ValueDict* params)
{
    const auto tool = m_toolInfos.find(params->getInt("itemId"));
    if (tool == m_toolInfos.end())
        return;
    tool->second.SetInfoFromServer(params, false);
    post(toolChange);
}

void ToolController::pushDelTool(ValueDict* params)
{
    pushAddTool(params); // the count is the new total
}

int ToolController::getTotalCountInBag()
{
    // Counts kinds, not pieces: 30 of one item add 1.
    return static_cast<int>(
        std::ranges::count_if(m_bagTools, [this](int id) { return m_toolInfos[id].getCNT() > 0; }));
}

int ToolController::getSPDItem(int kind)
{
    constexpr int anyWork = 1;
    // Goes by ascending id and takes the first match, so a speed-up for any work comes before a
    // special one if its id is lower.
    for (auto& [id, tool] : m_toolInfos)
        if (tool.type == ToolInfo::speedUp && (tool.type2 == kind || tool.type2 == anyWork) &&
            tool.getCNT() > 0)
            return id;
    return -1;
}

int ToolController::getMateCntByType(int firstId)
{
    int count = 0;
    // Covers ten ids at most and stops at the first gap: if 100 to 104 exist but 105 doesn't, five
    // counts are added.
    for (int id = firstId; id < firstId + 10 && m_toolInfos.contains(id); ++id)
        count += m_toolInfos[id].getCNT();
    return count;
}

void ToolController::addToNewGoodsList(int itemId)
{
    if (std::ranges::find(m_newTools, itemId) != m_newTools.end())
        return;
    m_newTools.push_back(itemId);
    post(EquipmentController::showEquipTips);
}

void ToolController::removeFromNewGoodsList(int itemId)
{
    std::erase(m_newTools, itemId);
}

bool ToolController::isNewVersionGoods(const std::string& version)
{
    const std::vector<int> needed = numbersOf(version, ".");
    const std::vector<int> own = numbersOf(GlobalData::shared()->appVersion, ".");
    // The numbers are compared from the left, so 1.10.0 is newer than 1.9.5, which a comparison of
    // text would miss. Versions with different numbers of parts count as too new for this app.
    if (version.empty() || (needed.size() == own.size() && needed <= own))
        return false;
    YesNoDialog::showYesDialog(localText("104956"));
    return true;
}
