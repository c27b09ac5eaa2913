/*
 * Ties numbered sprite sheets to the life of the nodes that use them. The clean functions naming
 * the same sheet share one claim on it, and the one that finds itself the last holder releases the
 * sheet.
 */
#include "view/shapes/Sheets.h"

#include "engine/node/Node.h"

#include <map>
#include <memory>
#include <set>

namespace
{
/** Shared by all clean functions that will release the sheet. */
using Claim = std::shared_ptr<const int>;

Claim claimOn(int sheet)
{
    // Weak pointers, so that the map itself holds no claim and the use count covers only the clean
    // functions.
    static std::map<int, std::weak_ptr<const int>> claims;
    Claim claim = claims[sheet].lock();
    if (!claim)
        claims[sheet] = claim = std::make_shared<const int>(sheet);
    return claim;
}
} // namespace

void useSheets(Node* node, const std::vector<int>& sheets, const std::vector<CCLoadSpriteType>& packs)
{
    loadSheets(sheets);
    releaseSheetsWith(node, sheets, packs);
}

void loadSheets(const std::vector<int>& sheets)
{
    for (const int sheet : sheets)
        CCLoadSprite::doResourceByCommonIndex(sheet, true);
}

void releaseSheetsWith(Node* node, const std::vector<int>& sheets, const std::vector<CCLoadSpriteType>& packs)
{
    // A set, because a sheet listed twice would otherwise count as two holders and never get down
    // to 1.
    std::set<Claim> claims;
    for (const int sheet : sheets)
        claims.insert(claimOn(sheet));
    node->setCleanFunction(
        [claims = std::move(claims), packs]
        {
            for (const Claim& claim : claims)
            {
                if (claim.use_count() == 1)
                    CCLoadSprite::doResourceByCommonIndex(*claim, false);
            }
            for (const CCLoadSpriteType pack : packs)
                CCLoadSprite::releaseDynamicResourceByType(pack);
        });
}
