/*
 * Generates a sine tone and encodes it as Ogg Vorbis in memory. The three header packets are
 * written first; then the samples go to the encoder in steps, its packets gather in the stream,
 * and the pages are written after the last one. The encoder's states are cleared in the reverse
 * order of their set-up, since the later ones build on the earlier.
 */
#include "kit/Ogg.h"

#include <cmath>
#include <vorbis/vorbisenc.h>

namespace
{
constexpr int rate = 44100;
constexpr double loudness = 0.5;

void append(std::string& file, const ogg_page& page)
{
    file.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
    file.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
}
} // namespace

std::string ogg(double seconds, double pitch, int channels)
{
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, channels, rate, 0.4f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string file;
    ogg_page page;
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers)
        ogg_stream_packetin(&stream, &header);
    // Flushing closes the page even when it is not full: in Vorbis the audio has to begin on a
    // page of its own.
    while (ogg_stream_flush(&stream, &page))
        append(file, page);

    constexpr int step = 1024;
    const int count = static_cast<int>(seconds * rate);
    // The encoder must be told of the end once, by a write of 0 samples. With 2048 samples the
    // round at 2048 does so, as its size is 0; with 1500 the round at 1024 writes 476 and then the
    // extra 0 below.
    for (int from = 0; from <= count; from += step)
    {
        const int size = std::min(step, count - from);
        float** samples = vorbis_analysis_buffer(&encoder, step);
        for (int channel = 0; channel < channels; ++channel)
            for (int i = 0; i < size; ++i)
                samples[channel][i] =
                    static_cast<float>(loudness * std::sin(2 * M_PI * pitch * (from + i) / rate));
        vorbis_analysis_wrote(&encoder, size);
        if (from + step > count && size > 0)
            vorbis_analysis_wrote(&encoder, 0); // the end
        ogg_packet packet;
        // A step need not yield exactly one block: the encoder holds samples back until it has
        // enough, and gives the remaining blocks after the end.
        while (vorbis_analysis_blockout(&encoder, &block) == 1)
        {
            // No packet is asked for here, because the bitrate management hands the packets out
            // below.
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&encoder, &packet))
                ogg_stream_packetin(&stream, &packet);
        }
    }
    while (ogg_stream_flush(&stream, &page))
        append(file, page);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}
