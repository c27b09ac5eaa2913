#pragma once

#include <cstddef>
#include <cstdint>
#include <iosfwd>
#include <string>

/** The MD5 digest of bytes that arrive piece by piece. */
class MD5
{
public:
    MD5() { reset(); }
    MD5(const void* bytes, size_t length);
    explicit MD5(const std::string& text);
    explicit MD5(std::ifstream& file);

    void update(const void* bytes, size_t length);
    void update(const std::string& text);
    /** Reads the file to its end and closes it. */
    void update(std::ifstream& file);
    /** 16 bytes. What is added after the first call no longer counts. */
    const unsigned char* digest();
    /** In lower-case hexadecimal digits. */
    std::string toString();
    static std::string bytesToHexString(const unsigned char* bytes, size_t length);
    void reset();

private:
    void transform(const unsigned char* block);

    uint32_t m_state[4];
    uint64_t m_length;
    unsigned char m_block[64];
    unsigned char m_digest[16];
    bool m_finished;
};
