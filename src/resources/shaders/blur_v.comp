#version 430 core

layout(local_size_x = 32, local_size_y = 32) in;
layout(binding = 0, rgba8) uniform readonly image2D source;
layout(binding = 1, rgba8) uniform writeonly image2D target;
uniform int radius;

void main()
{
    ivec2 size = imageSize(target);
    ivec2 pixel = ivec2(gl_GlobalInvocationID.xy);
    if (pixel.x >= size.x || pixel.y >= size.y)
        return;

    float sigma = clamp(float(radius) / 2.2, 0.02, 100.0);
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    int last = clamp(pixel.y + radius, 0, size.y - 1);
    for (int y = clamp(pixel.y - radius, 0, size.y - 1); y <= last; ++y) {
        float distance = float(y - pixel.y);
        float weight = exp(-distance * distance / (2.0 * sigma * sigma));
        sum += weight * imageLoad(source, ivec2(pixel.x, y));
        weights += weight;
    }
    imageStore(target, pixel, sum / weights);
}
