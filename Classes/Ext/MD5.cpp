/*
 * Computes a digest over 64-byte blocks, so input can come in pieces of any size. The update
 * overloads all end in the one that takes raw bytes, which gathers them in m_block and mixes each
 * full block into m_state through transform. The first call of digest pads the rest, stores the
 * result and locks the object; reset opens it for new input.
 */
#include "Ext/MD5.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <fstream>

MD5::MD5(const void* bytes, size_t length) : MD5()
{
    update(bytes, length);
}

MD5::MD5(const std::string& text) : MD5()
{
    update(text);
}

MD5::MD5(std::ifstream& file) : MD5()
{
    update(file);
}

void MD5::reset()
{
    constexpr uint32_t start[] = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    std::copy(std::begin(start), std::end(start), m_state);
    m_length = 0;
    m_finished = false;
}

void MD5::update(const std::string& text)
{
    update(text.data(), text.size());
}

void MD5::update(std::ifstream& file)
{
    char part[1024];
    // The last read usually falls short and ends the loop, but its bytes still count through
    // gcount. A stream that failed to open skips the loop and adds nothing.
    while (file)
    {
        file.read(part, sizeof part);
        update(part, static_cast<size_t>(file.gcount()));
    }
    file.close();
}

void MD5::update(const void* bytes, size_t length)
{
    if (m_finished)
        return;
    const auto* from = static_cast<const unsigned char*>(bytes);
    while (length > 0)
    {
        // The fill level follows from the total length: after 70 bytes 6 are waiting, so at most
        // 58 more are taken in this round.
        const size_t filled = m_length % sizeof m_block;
        const size_t taken = std::min(length, sizeof m_block - filled);
        memcpy(m_block + filled, from, taken);
        m_length += taken;
        from += taken;
        length -= taken;
        if (filled + taken == sizeof m_block)
            transform(m_block);
    }
}

const unsigned char* MD5::digest()
{
    if (!m_finished)
    {
        // A one bit, then zeros up to the length in bits, which ends the last block.
        unsigned char end[72] = {0x80};
        // Padding runs from 1 to 64 bytes, so with the length it fits the 72 of the array. 55
        // waiting bytes need 1 (55 + 1 + 8 = 64), 56 need 64 and fill two blocks.
        const size_t padding = 1 + (119 - m_length % 64) % 64;
        // Taken before the padding goes through update, which raises m_length.
        const uint64_t bits = m_length * 8;
        for (int i = 0; i < 8; ++i)
            end[padding + i] = static_cast<unsigned char>(bits >> 8 * i);
        update(end, padding + 8);
        for (int i = 0; i < 16; ++i)
            m_digest[i] = static_cast<unsigned char>(m_state[i / 4] >> i % 4 * 8);
        // Set only now, because update ignores its input once this is true.
        m_finished = true;
    }
    return m_digest;
}

std::string MD5::toString()
{
    return bytesToHexString(digest(), sizeof m_digest);
}

std::string MD5::bytesToHexString(const unsigned char* bytes, size_t length)
{
    std::string result;
    for (size_t i = 0; i < length; ++i)
        for (int digit : {bytes[i] >> 4, bytes[i] & 15})
            result += "0123456789abcdef"[digit];
    return result;
}

void MD5::transform(const unsigned char* block)
{
    constexpr int shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    static const auto sines = []
    {
        std::array<uint32_t, 64> made;
        for (int i = 0; i < 64; ++i)
            made[i] = static_cast<uint32_t>(std::floor(std::fabs(std::sin(i + 1.0)) * 4294967296.0));
        return made;
    }();

    uint32_t words[16];
    // Lowest byte first, whatever the byte order of the machine. The top byte is cast before its
    // shift, which could overflow a signed int.
    for (int i = 0; i < 16; ++i)
        words[i] = block[i * 4] | block[i * 4 + 1] << 8 | block[i * 4 + 2] << 16 |
                   static_cast<uint32_t>(block[i * 4 + 3]) << 24;

    // These are copies; m_state keeps the old values, which are added to the new ones at the end.
    auto [a, b, c, d] = m_state;
    for (int i = 0; i < 64; ++i)
    {
        uint32_t mixed;
        int word;
        switch (i / 16)
        {
        case 0:
            mixed = (b & c) | (~b & d);
            word = i;
            break;
        case 1:
            mixed = (d & b) | (~d & c);
            word = 5 * i + 1;
            break;
        case 2:
            mixed = b ^ c ^ d;
            word = 3 * i + 5;
            break;
        default:
            mixed = c ^ (b | ~d);
            word = 7 * i;
        }
        const uint32_t sum = a + mixed + sines[i] + words[word % 16];
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, shifts[i / 16][i % 4]);
    }
    m_state[0] += a;
    m_state[1] += b;
    m_state[2] += c;
    m_state[3] += d;
}
