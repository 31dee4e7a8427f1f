/*
 * Turns SVG text into picture files and spreads numbered work over threads. DrawSvg lets librsvg
 * draw on a cairo surface in memory, then hands a view of its pixels to the PNG or the JPEG
 * writer. Both writers fetch their lines through Row, which changes cairo's byte order and, for
 * PNG, its multiplied colours. InParallel knows nothing of pictures; it shares out indices and
 * passes a failure back to its caller.
 */
#include "Making.h"

#include <cairo.h>
#include <jpeglib.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <exception>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace making {

namespace {

// Only a view: Data belongs to the cairo surface, which must outlive it. Stride is the distance
// between lines in bytes and can exceed Width * 4.
struct Pixels {
    int Width, Height, Stride;
    const unsigned char* Data;  // blue, green, red, alpha; colours multiplied by alpha
};

std::vector<unsigned char> Row(const Pixels& pixels, int y, bool withAlpha) {
    std::vector<unsigned char> row;
    row.reserve(pixels.Width * 4);
    for (const unsigned char* p = pixels.Data + y * pixels.Stride; p < pixels.Data + y * pixels.Stride + pixels.Width * 4; p += 4) {
        const int alpha = p[3];
        // PNG wants colours that aren't multiplied by alpha. A colour of 64 at alpha 128 gives (64
        // * 255 + 64) / 128 = 128; adding half of alpha rounds to the nearest. Alpha 0 skips the
        // division. Without alpha the multiplied colour stays, which is how the pixel looks on
        // black.
        for (const int colour : {p[2], p[1], p[0]}) row.push_back(withAlpha && alpha ? std::min(255, (colour * 255 + alpha / 2) / alpha) : colour);
        if (withAlpha) row.push_back(alpha);
    }
    return row;
}

void WritePng(const Pixels& pixels, std::FILE* file) {
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_init_io(png, file);
    png_set_compression_level(png, 6);
    png_set_filter(png, 0, PNG_FILTER_SUB);
    png_set_IHDR(png, info, pixels.Width, pixels.Height, 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                 PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);
    for (int y = 0; y < pixels.Height; y++) png_write_row(png, Row(pixels, y, true).data());
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
}

void WriteJpeg(const Pixels& pixels, std::FILE* file) {
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, file);
    jpeg.image_width = pixels.Width;
    jpeg.image_height = pixels.Height;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    // The defaults depend on in_color_space, so that is set before; they also set a quality, so
    // ours comes after.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 85, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    for (int y = 0; y < pixels.Height; y++) {
        std::vector<unsigned char> row = Row(pixels, y, false);
        JSAMPROW rows = row.data();
        jpeg_write_scanlines(&jpeg, &rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
}

}  // namespace

void DrawSvg(std::string_view svg, const std::filesystem::path& picture) {
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), nullptr), g_object_unref);
    double width = 0, height = 0;
    if (!handle || !rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height))
        throw std::runtime_error(picture.string() + ": its drawing can't be read, or has no size");
    // The surface has whole pixels, while the drawing is fitted to the unrounded size: a width of
    // 100.6 gets 101 pixels.
    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, std::lround(width), std::lround(height)), cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> canvas(cairo_create(surface.get()), cairo_destroy);
    const RsvgRectangle all{0, 0, width, height};
    if (!rsvg_handle_render_document(handle.get(), canvas.get(), &all, nullptr)) throw std::runtime_error(picture.string() + ": its drawing can't be drawn");
    cairo_surface_flush(surface.get());

    std::filesystem::create_directories(picture.parent_path());
    // The file is opened only once the drawing has succeeded, so an SVG that fails leaves an older
    // picture untouched.
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(picture.c_str(), "wb"), std::fclose);
    if (!file) throw std::runtime_error(picture.string() + ": can't be written");
    const Pixels pixels{cairo_image_surface_get_width(surface.get()), cairo_image_surface_get_height(surface.get()),
                        cairo_image_surface_get_stride(surface.get()), cairo_image_surface_get_data(surface.get())};
    // Only the exact ending ".jpg" gives a JPEG; any other gives a PNG.
    picture.extension() == ".jpg" ? WriteJpeg(pixels, file.get()) : WritePng(pixels, file.get());
}

// Each thread takes the next index until they run out, so slow and quick pieces balance, and work
// must bear being called from several threads at once. An exception doesn't stop the other
// indices; the one caught last is thrown again at the end.
void InParallel(int count, const std::function<void(int)>& work) {
    std::atomic<int> next = 0;
    std::exception_ptr failure;
    std::mutex lock;
    {
        std::vector<std::jthread> threads;
        // hardware_concurrency may return 0 when it doesn't know, and one thread is still needed.
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++)
            threads.emplace_back([&] {
                for (int index; (index = next++) < count;) try {
                        work(index);
                    } catch (...) {
                        const std::scoped_lock guard(lock);
                        failure = std::current_exception();
                    }
            });
    }
    // The threads were joined when the block above closed, so failure can be read here without the
    // lock.
    if (failure) std::rethrow_exception(failure);
}

}  // namespace making
