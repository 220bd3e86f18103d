// Reads pictures from PNG and JPEG.
#include "engine/Draw.h"

#include <jpeglib.h>
#include <png.h>
#include <csetjmp>
#include <cstdio>
#include <ctime>
#include <memory>

namespace engine {
namespace {

constexpr uint32_t kLargest = 8192;  // pixels a side; a larger picture would take more than 256 MB
constexpr int kMask = 1, kRgba = 4;  // the depths of textures: bytes of a pixel

struct Pixels {
    uint32_t width = 0, height = 0;
    std::vector<uint8_t> rgba;
};

// Seconds that this thread has worked. What else the computer does meanwhile doesn't count.
double worked() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// A PNG as the library gets it, piece by piece.
struct PngSource {
    std::string_view rest;
    double deadline;  // by worked()
};

ssize_t readPiece(void* from, char* to, size_t room) {
    auto& source = *static_cast<PngSource*>(from);
    if (worked() >= source.deadline) return 0;  // as if the file ended here
    size_t count = source.rest.copy(to, room);
    source.rest.remove_prefix(count);
    return ssize_t(count);
}

Pixels readPng(std::string_view bytes, double deadline) {
    PngSource source = {bytes, deadline};
    std::unique_ptr<FILE, int (*)(FILE*)> file(fopencookie(&source, "r", {.read = readPiece}), fclose);
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    Pixels made;
    if (!file || !png_image_begin_read_from_stdio(&image, file.get())) return made;
    image.format = PNG_FORMAT_RGBA;
    if (image.width <= kLargest && image.height <= kLargest) made.rgba.resize(PNG_IMAGE_SIZE(image));
    if (!made.rgba.empty() && png_image_finish_read(&image, nullptr, made.rgba.data(), 0, nullptr)) {
        made.width = image.width;
        made.height = image.height;
    }
    png_image_free(&image);
    return made;
}

struct JpegErrors : jpeg_error_mgr {
    jmp_buf back;
};

void stopAtDeadline(j_common_ptr reader) {
    if (worked() >= *static_cast<double*>(reader->client_data)) reader->err->error_exit(reader);
}

// Nothing that has a destructor may be made here: an error jumps out.
bool decodeJpeg(jpeg_decompress_struct& reader, JpegErrors& errors, std::string_view bytes, double deadline, Pixels& made) {
    if (setjmp(errors.back)) return false;
    jpeg_create_decompress(&reader);
    jpeg_progress_mgr progress = {.progress_monitor = stopAtDeadline};
    reader.progress = &progress;
    reader.client_data = &deadline;
    jpeg_mem_src(&reader, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&reader, TRUE);
    if (reader.image_width > kLargest || reader.image_height > kLargest) return false;

    reader.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&reader);
    made.rgba.resize(size_t(reader.output_width) * reader.output_height * 4);

    while (reader.output_scanline < reader.output_height) {
        JSAMPROW row = made.rgba.data() + size_t(reader.output_scanline) * reader.output_width * 4;
        jpeg_read_scanlines(&reader, &row, 1);
    }

    made.width = reader.output_width;
    made.height = reader.output_height;
    return true;
}

Pixels readJpeg(std::string_view bytes, double deadline) {
    Pixels made;
    JpegErrors errors;
    jpeg_decompress_struct reader = {};
    reader.err = jpeg_std_error(&errors);
    errors.error_exit = [](j_common_ptr reader) { longjmp(static_cast<JpegErrors*>(reader->err)->back, 1); };
    errors.output_message = [](j_common_ptr) {};
    if (!decodeJpeg(reader, errors, bytes, deadline, made)) made = {};
    jpeg_destroy_decompress(&reader);
    return made;
}

Pixels read(std::string_view bytes, double patience) {
    double deadline = worked() + patience;
    return bytes.starts_with("\xFF\xD8") ? readJpeg(bytes, deadline) : readPng(bytes, deadline);
}

// Multiplies the colours by their alpha. Returns whether all pixels are opaque.
bool premultiply(std::vector<uint8_t>& rgba) {
    bool isOpaque = true;
    for (uint8_t *at = rgba.data(), *end = at + rgba.size(); at < end; at += 4) {
        if (at[3] == 255) continue;
        isOpaque = false;
        for (int i = 0; i < 3; ++i) at[i] = uint8_t((at[i] * at[3] + 127) / 255);
    }
    return isOpaque;
}

}  // namespace

Texture::Texture(int width, int height, int depth)
    : mWidth(width),
      mHeight(height),
      mDepth(depth),
      mPixels(size_t(width) * size_t(height) * size_t(depth)),
      mChangedFrom(0),  // all rows are new to the graphics card
      mChangedTo(height) {}

Texture::~Texture() { Graphics::forget(mId); }

Ref<Texture> Texture::mask(int width, int height) { return new Texture(width, height, kMask); }

Ref<Texture> Texture::fromPixels(int width, int height, const uint8_t* rgba) {
    Ref<Texture> made = new Texture(width, height, kRgba);
    std::copy_n(rgba, made->mPixels.size(), made->mPixels.begin());
    made->mIsOpaque = premultiply(made->mPixels);
    return made;
}

Ref<Texture> Texture::target(int width, int height) {
    Ref<Texture> made = new Texture(0, 0, kRgba);  // a target has pixels on the graphics card only
    made->mWidth = width;
    made->mHeight = height;
    made->mChangedFrom = height;  // no rows to send
    made->mChangedTo = 0;
    return made;
}

Ref<Texture> Texture::fromFile(std::string_view bytes, double patience) {
    Pixels pixels = read(bytes, patience);
    if (!pixels.width || !pixels.height) return nullptr;
    Ref<Texture> made = new Texture(0, 0, kRgba);  // empty, since it takes over the pixels that were read
    made->mWidth = int(pixels.width);
    made->mHeight = int(pixels.height);
    made->mChangedTo = made->mHeight;  // all rows are new to the graphics card
    made->mPixels = std::move(pixels.rgba);
    made->mIsOpaque = premultiply(made->mPixels);
    return made;
}

Ref<Texture> Texture::fromFileWithoutAlpha(std::string_view bytes) {
    Pixels pixels = read(bytes, kPatience);
    if (!pixels.width || !pixels.height) return nullptr;
    for (size_t alpha = 3; alpha < pixels.rgba.size(); alpha += 4) pixels.rgba[alpha] = 255;
    return fromPixels(int(pixels.width), int(pixels.height), pixels.rgba.data());
}

void Texture::write(int x, int y, int width, int height, const uint8_t* coverage) {
    for (int i = 0; i < height; ++i)
        std::copy_n(coverage + ptrdiff_t(i) * width, width, mPixels.begin() + ptrdiff_t(y + i) * mWidth + x);
    mChangedFrom = std::min(mChangedFrom, y);
    mChangedTo = std::max(mChangedTo, y + height);
}

}  // namespace engine
