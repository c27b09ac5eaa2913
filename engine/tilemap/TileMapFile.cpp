/*
 * Parses a TMX map from XML into a `TileMapFile` and keeps the result for later calls. `read`
 * hashes the file's text and calls `readAnew` when it has no map for it or the text has changed;
 * that runs the parser with a `Reader`, which gathers tile sets, tile properties and layers as the
 * elements come. Cells reach `addCell` from tile elements, comma-separated numbers or base64 data.
 * A fault that is found ends in a log line and null, so a returned map has sorted tile sets and
 * full layers.
 */
#include "engine/tilemap/TileMapFile.h"

#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCSAXRapidParser.h"
#include "engine/tilemap/TileSet.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <cstring>
#include <string_view>
#include <unordered_map>
#include <zlib.h>

namespace
{
// With both sides at this limit a layer has 67108864 cells, whose 268435456 bytes still fit zlib's
// 32-bit counts.
constexpr int longestSide = 8192; // in tiles
constexpr float largestTile = 8192;
// The upper bits of a cell say how its picture is mirrored, which no map here uses.
constexpr uint32_t idBits = 0x1fffffff;

std::vector<uint8_t> fromBase64(std::string_view text)
{
    static constexpr std::string_view digits =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    static const auto values = []
    {
        std::array<int8_t, 256> table;
        table.fill(-1);
        for (size_t i = 0; i < digits.size(); ++i)
            table[static_cast<uint8_t>(digits[i])] = static_cast<int8_t>(i);
        return table;
    }();
    std::vector<uint8_t> bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    int count = 0;
    for (char digit : text)
    {
        const int value = values[static_cast<uint8_t>(digit)];
        // Skips line breaks and the = signs at the end.
        if (value < 0)
            continue;
        // `count` is the number of bits not yet written. "AQAAAA==" has six digits, so 36 bits:
        // they give the bytes 1, 0, 0, 0, and the last 4 bits are dropped.
        bits = bits << 6 | static_cast<uint32_t>(value);
        if ((count += 6) >= 8)
            bytes.push_back(static_cast<uint8_t>(bits >> (count -= 8)));
    }
    return bytes;
}

/** Of zlib or gzip; fewer bytes than asked for when the data is damaged. */
std::vector<uint8_t> unpack(const std::vector<uint8_t>& packed, size_t size)
{
    std::vector<uint8_t> bytes(size);
    z_stream stream{};
    // 15 is the largest window; 32 more lets zlib tell a zlib header from a gzip one.
    if (inflateInit2(&stream, 15 + 32) != Z_OK)
        return {};
    stream.next_in = const_cast<uint8_t*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = bytes.data();
    stream.avail_out = static_cast<uInt>(size);
    // The result isn't looked at: damage that stops it early leaves `total_out` short, which
    // `findBrokenLayer` notices later. Data beyond the asked size is not unpacked.
    inflate(&stream, Z_FINISH);
    bytes.resize(stream.total_out);
    inflateEnd(&stream);
    return bytes;
}

// Looks up values in the parser's list, where names and values take turns up to a null. It doesn't
// own the list, so it must not be kept beyond the event.
class Attributes
{
public:
    explicit Attributes(const char** pairs) : m_pairs(pairs) {}

    const char* text(const char* name) const
    {
        for (const char** pair = m_pairs; pair && *pair; pair += 2)
        {
            if (std::strcmp(pair[0], name) == 0)
                return pair[1];
        }
        return "";
    }
    int number(const char* name, int fallback = 0) const
    {
        // Text that is there but is no number gives 0, not the fallback; "12px" gives 12.
        const char* const value = text(name);
        return *value
                   ? static_cast<int>(std::clamp(std::strtol(value, nullptr, 10), -0x7fffffffL, 0x7fffffffL))
                   : fallback;
    }

private:
    const char** m_pairs;
};

/** Fills the file from the events of its XML text. The first fault ends it. */
class Reader : public CCSAXRapidDelegator
{
public:
    explicit Reader(TileMapFile& file) : m_file(file) {}
    ~Reader() = default;
    const std::string& getFault() const { return m_fault; }

    void startElement(void*, const char* name, const char** pairs) override
    {
        // Later elements are ignored, so that the first message stays.
        if (!m_fault.empty())
            return;
        // The order of the tests matters: a "tile" within data is a cell, while elsewhere it
        // describes a tile of the last set. Parts of sets count only until the first layer begins.
        const std::string_view element = name;
        const Attributes attributes(pairs);
        if (element == "map")
            startMap(attributes);
        else if (element == "tileset")
            startTileSet(attributes);
        else if (element == "layer")
            startLayer(attributes);
        else if (element == "data")
            startData(attributes);
        else if (element == "tile" && m_inData)
            addCell(attributes.text("gid"));
        else if (!m_file.tileSets.empty() && m_file.layers.empty())
            startPartOfTileSet(element, attributes);
    }

    void endElement(void*, const char* name) override
    {
        // Once its element ends, `m_described` must let go, or properties that follow elsewhere
        // would be added to it.
        const std::string_view element = name;
        if (element == "data" && m_inData && m_fault.empty())
            endData();
        else if (element == "tile" || element == "terrain" || element == "tileset")
            m_described = nullptr;
    }

    void textHandler(void*, const char* text, int length) override
    {
        if (m_inData)
            m_text.append(text, static_cast<size_t>(length));
    }

private:
    void startMap(const Attributes& attributes)
    {
        m_file.width = attributes.number("width");
        m_file.height = attributes.number("height");
        m_file.tileSize = sizeOf(attributes);
        if (std::strcmp(attributes.text("orientation"), "isometric") != 0)
            m_fault = "it is not isometric";
        else if (!isSideLegal(m_file.width) || !isSideLegal(m_file.height))
            m_fault = "it has no sensible size";
    }

    void startTileSet(const Attributes& attributes)
    {
        const auto set = makeRef<TileSet>();
        m_file.tileSets.push_back(set);
        set->firstGID = attributes.number("firstgid", 1);
        set->tileSize = sizeOf(attributes);
        set->spacing = lengthOf(attributes, "spacing", 0);
        set->margin = lengthOf(attributes, "margin", 0);
        if (*attributes.text("source"))
            m_fault = "its tile sets lie in files of their own";
        else if (set->firstGID < 1 || set->firstGID > 0xffff)
            m_fault = "a tile set has no sensible first id";
    }

    /** Pictures, terrains and tiles, each with properties. */
    void startPartOfTileSet(std::string_view element, const Attributes& attributes)
    {
        // The set whose element began last. This holds because sorting waits until the whole file
        // is read.
        TileSet* const set = m_file.tileSets.back();
        if (element == "image")
            set->picture = attributes.text("source");
        else if (element == "terrain")
        {
            auto* const terrain = ValueDict::create();
            terrain->set("name", attributes.text("name"));
            // Keys are the texts "0", "1" and so on, in the form of the corner numbers that
            // `split` yields.
            set->getTerrains()->set(std::to_string(set->getTerrains()->count()), terrain);
            m_described = terrain;
        }
        else if (element == "tile")
        {
            auto* const tile = ValueDict::create();
            if (const std::string_view corners = attributes.text("terrain"); !corners.empty())
                tile->set("terrain", split(corners));
            // Ids within a set count from 0: id 5 in a set from 101 is tile 106 of the map. The
            // sum is wider than an int because the id alone may be close to the limit of one.
            m_file.properties->set(static_cast<long long>(set->firstGID) + attributes.number("id"), tile);
            m_described = tile;
        }
        else if (element == "property" && m_described)
            m_described->set(attributes.text("name"), attributes.text("value"));
    }

    void startLayer(const Attributes& attributes)
    {
        TileMapFile::LayerCells layer;
        layer.name = attributes.text("name");
        layer.width = attributes.number("width", m_file.width);
        layer.height = attributes.number("height", m_file.height);
        layer.visible = attributes.number("visible", 1) != 0;
        if (!isSideLegal(layer.width) || !isSideLegal(layer.height))
            m_fault = "layer \"" + layer.name + "\" has no sensible size";
        m_file.layers.push_back(std::move(layer));
    }

    void startData(const Attributes& attributes)
    {
        if (m_file.layers.empty())
            return;
        m_inData = true;
        m_text.clear();
        m_encoding = attributes.text("encoding");
        m_compression = attributes.text("compression");
    }

    // Without an encoding the cells came as elements and are stored already. An unknown encoding
    // adds none, which `findBrokenLayer` reports.
    void endData()
    {
        m_inData = false;
        TileMapFile::LayerCells& layer = m_file.layers.back();
        const size_t cells = static_cast<size_t>(layer.width) * static_cast<size_t>(layer.height);
        if (m_encoding == "csv")
        {
            // A field without digits is an empty cell, and a comma at the very end starts no
            // further one: "7,,12," gives 7, 0 and 12.
            for (const char* at = m_text.c_str(); *at && m_fault.empty();)
            {
                addCell(at);
                at += std::strcspn(at, ",");
                at += *at == ',';
            }
        }
        else if (m_encoding == "base64")
        {
            std::vector<uint8_t> bytes = fromBase64(m_text);
            if (m_compression == "zlib" || m_compression == "gzip")
                bytes = unpack(bytes, cells * 4);
            else if (!m_compression.empty())
                m_fault = "it is packed with " + m_compression;
            layer.gids.reserve(bytes.size() / 4);
            // Four bytes a cell, the lowest first: 0x2c, 0x01, 0, 0 is tile 300. One to three
            // bytes left over at the end are dropped.
            for (size_t i = 0; i + 4 <= bytes.size() && m_fault.empty(); i += 4)
                addCell(bytes[i] | uint32_t(bytes[i + 1]) << 8 | uint32_t(bytes[i + 2]) << 16 |
                        uint32_t(bytes[i + 3]) << 24);
        }
        m_text.clear();
        m_text.shrink_to_fit();
    }

    void addCell(const char* text) { addCell(static_cast<uint32_t>(std::strtoul(text, nullptr, 10))); }
    // Masks the upper bits first, so 0x80000005 counts as 5. An id above 0xffff is stored cut
    // short, but its fault discards the whole map.
    void addCell(uint32_t cell)
    {
        cell &= idBits;
        if (cell > 0xffff)
            m_fault = "a cell has an id beyond all tile sets";
        m_file.layers.back().gids.push_back(static_cast<uint16_t>(cell));
    }

    static ValueArray* split(std::string_view list)
    {
        auto* const parts = ValueArray::create();
        // Runs once more at the end of the list, so that empty parts keep their place: "0,1,,"
        // gives four parts, the last two empty.
        for (size_t from = 0; from <= list.size();)
        {
            const size_t end = std::min(list.find(',', from), list.size());
            parts->add(std::string(list.substr(from, end - from)));
            from = end + 1;
        }
        return parts;
    }

    static bool isSideLegal(int tiles) { return tiles > 0 && tiles <= longestSide; }
    static float lengthOf(const Attributes& attributes, const char* name, float least)
    {
        return std::clamp(static_cast<float>(attributes.number(name)), least, largestTile);
    }
    static Size sizeOf(const Attributes& attributes)
    {
        return {lengthOf(attributes, "tilewidth", 1), lengthOf(attributes, "tileheight", 1)};
    }

    TileMapFile& m_file;
    std::string m_fault;
    std::string m_text;
    std::string m_encoding;
    std::string m_compression;
    ValueDict* m_described = nullptr; // whose properties come next
    bool m_inData = false;
};
} // namespace

TileMapFile::TileMapFile() : properties(makeRef<ValueDict>()) {}

TileMapFile::~TileMapFile() = default;

/** Of a layer with other cells than its size says, or without any data. Empty when all are whole. */
static std::string findBrokenLayer(const TileMapFile& map)
{
    // `TileLayer` works out an index from column, row and width without a look at the number of
    // ids, so this count has to be exact.
    for (const TileMapFile::LayerCells& layer : map.layers)
    {
        const size_t cells = static_cast<size_t>(layer.width) * static_cast<size_t>(layer.height);
        if (layer.gids.size() != cells)
            return "layer \"" + layer.name + "\" holds " + std::to_string(layer.gids.size()) + " of " +
                   std::to_string(cells) + " cells";
    }
    return "";
}

static std::shared_ptr<const TileMapFile> readAnew(const std::string& file)
{
    auto map = std::make_shared<TileMapFile>();
    Reader reader(*map);
    CCSAXRapidParser parser;
    parser.init("UTF-8");
    parser.setDelegator(&reader);
    std::string fault;
    if (!CCFileUtils::shared()->isFileExist(file) || !parser.parse(file.c_str()))
        fault = "it is missing or no XML";
    else if (!reader.getFault().empty())
        fault = reader.getFault();
    else if (!map->width || map->layers.empty())
        fault = "it has no layers";
    else
        fault = findBrokenLayer(*map);
    if (fault.empty())
    {
        // `TileLayer::tileSetOf` relies on this order. Sets with equal first ids stay as they were
        // in the file.
        std::stable_sort(map->tileSets.begin(), map->tileSets.end(),
                         [](const TileSet* a, const TileSet* b) { return a->firstGID < b->firstGID; });
        return map;
    }
    LOG_WARN("tile map %s: %s", file.c_str(), fault.c_str());
    return nullptr;
}

std::shared_ptr<const TileMapFile> TileMapFile::read(const std::string& file)
{
    struct Kept
    {
        size_t content = 0;
        std::shared_ptr<const TileMapFile> map;
    };
    // Never freed, so a map is kept until the program ends or its file changes. No lock guards the
    // table.
    static auto* all = new std::unordered_map<std::string, Kept>;
    if (!CCFileUtils::shared()->isFileExist(file))
        return readAnew(file); // which tells it
    // The file is read in full each time; what is saved is parsing and unpacking. Layers of an
    // older map keep that one alive.
    const size_t content = std::hash<std::string>()(CCFileUtils::shared()->readFile(file));
    Kept& kept = (*all)[file];
    // A file that failed has a null map and is tried anew with each call, with a new log line.
    if (!kept.map || kept.content != content)
        kept = {content, readAnew(file)};
    return kept.map;
}
