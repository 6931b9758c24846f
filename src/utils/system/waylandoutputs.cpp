/*
 * Asks the Wayland compositor for its monitors over a short-lived connection of its own. The
 * registry reports each global object, takeGlobal binds those that are outputs, and their
 * listeners fill in the size and name. All of this happens inside the two roundtrips of
 * waylandOutputs, which then copies the values out.
 */
#include "utils/system/waylandoutputs.h"

#include <wayland-client.h>

#include <algorithm>
#include <cstring>
#include <deque>
#include <memory>

namespace {

// Turns a C function that destroys an object into a deleter for unique_ptr.
template <auto end> struct Ending
{
    void operator()(auto *object) const { end(object); }
};

struct Output
{
    WaylandOutput values;
    std::unique_ptr<wl_output, Ending<wl_output_destroy>> object;
};

void takeMode(void *output, wl_output *, uint flags, int width, int height, int)
{
    // An output may list several modes; only the current one counts.
    if (flags & WL_OUTPUT_MODE_CURRENT)
        static_cast<Output *>(output)->values.pixels = {width, height};
}

void takeName(void *output, wl_output *, const char *name)
{
    static_cast<Output *>(output)->values.name = QString::fromUtf8(name);
}

// Events without interest still need a function, since libwayland aborts when it finds a null
// entry for an event that arrives.
constexpr wl_output_listener outputListener{
    .geometry = [](void *, wl_output *, int, int, int, int, int, const char *, const char *, int) {},
    .mode = takeMode,
    .done = [](void *, wl_output *) {},
    .scale = [](void *, wl_output *, int) {},
    .name = takeName,
    .description = [](void *, wl_output *, const char *) {},
};

void takeGlobal(void *outputs, wl_registry *registry, uint id, const char *interface, uint version)
{
    // Binding a version above the offered one is a protocol error, and a newer one than this could
    // send events that the listener has no entry for. Below this version no name arrives.
    constexpr uint newestVersion = WL_OUTPUT_NAME_SINCE_VERSION;
    if (std::strcmp(interface, wl_output_interface.name) != 0)
        return;
    Output &output = static_cast<std::deque<Output> *>(outputs)->emplace_back();
    output.object.reset(static_cast<wl_output *>(
        wl_registry_bind(registry, id, &wl_output_interface, std::min(version, newestVersion))));
    // The listener keeps the address of the output, so the container mustn't move its elements.
    wl_output_add_listener(output.object.get(), &outputListener, &output);
}

constexpr wl_registry_listener registryListener{
    .global = takeGlobal,
    .global_remove = [](void *, wl_registry *, uint) {},
};

} // namespace

QList<WaylandOutput> waylandOutputs()
{
    const std::unique_ptr<wl_display, Ending<wl_display_disconnect>> display(wl_display_connect(nullptr));
    if (!display)
        return {};
    const std::unique_ptr<wl_registry, Ending<wl_registry_destroy>> registry(wl_display_get_registry(display.get()));
    // Declared last and so destroyed first: the outputs go before the registry, and the connection
    // closes after both.
    std::deque<Output> outputs; // which keep their place
    wl_registry_add_listener(registry.get(), &registryListener, &outputs);
    wl_display_roundtrip(display.get()); // tells of them,
    wl_display_roundtrip(display.get()); // and each of itself
    QList<WaylandOutput> result;
    for (const Output &output : outputs)
        result << output.values;
    return result;
}
