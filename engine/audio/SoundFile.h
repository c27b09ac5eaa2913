#pragma once

#include <memory>
#include <string>

struct OggVorbis_File;

/** The samples of an ".ogg" file, decoded as they are asked for. */
class SoundFile
{
public:
    /** Null, with a line in the log, when the file is missing or damaged. */
    static std::unique_ptr<SoundFile> open(const std::string& name);
    ~SoundFile();

    /** Fills a buffer of the sound library with what comes next; false at the end. */
    bool readInto(unsigned buffer, double seconds);
    void rewind();

private:
    SoundFile();

    std::string m_content;
    size_t m_place = 0;
    std::unique_ptr<OggVorbis_File> m_decoder;
    bool m_isOpen = false;
    int m_channels = 0;
    int m_rate = 0;
};
