#include "Tools/ContentBuilder/SoundFile.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace {

constexpr float Quality = 0.4f;

std::string WriteWav(std::span<const float> samples, int rate) {
    auto little = [](size_t number, size_t size) { return std::string(reinterpret_cast<const char*>(&number), size); };
    size_t size = samples.size() * 2, perSecond = static_cast<size_t>(rate);
    std::string wav = "RIFF" + little(36 + size, 4) + "WAVEfmt " + little(16, 4) + little(1, 2) + little(1, 2) +
                      little(perSecond, 4) + little(perSecond * 2, 4) + little(2, 2) + little(16, 2) + "data" +
                      little(size, 4);
    for (float sample : samples) {
        auto value = static_cast<int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767));
        wav.append(reinterpret_cast<const char*>(&value), 2);
    }
    return wav;
}

std::string WriteOgg(std::span<const float> samples, int rate) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 1, rate, Quality) != 0) throw std::runtime_error("no sound can be packed at this rate");
    vorbis_dsp_state encoder;
    vorbis_block block;
    vorbis_comment comment;
    ogg_stream_state stream;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block_init(&encoder, &block);
    vorbis_comment_init(&comment);
    ogg_stream_init(&stream, 1);

    std::string bytes;
    ogg_page page;
    auto append = [&] {
        bytes.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
        bytes.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page)) append();

    for (bool isOver = false; !isOver;) {
        std::span<const float> part = samples.first(std::min<size_t>(samples.size(), 4096));
        samples = samples.subspan(part.size());
        isOver = part.empty();
        if (!isOver) std::ranges::copy(part, vorbis_analysis_buffer(&encoder, static_cast<int>(part.size()))[0]);
        vorbis_analysis_wrote(&encoder, static_cast<int>(part.size()));
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&encoder, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) append();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) append();

    ogg_stream_clear(&stream);
    vorbis_comment_clear(&comment);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_info_clear(&info);
    return bytes;
}

}  // namespace

std::string WriteSound(std::span<const float> samples, int rate) {
    std::string wav = WriteWav(samples, rate), ogg = WriteOgg(samples, rate);
    return ogg.size() < wav.size() ? ogg : wav;
}
