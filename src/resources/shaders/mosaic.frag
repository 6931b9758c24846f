#version 150 core

// One pixel for each tile: the average around a point that is moved by up to half a tile.
in vec2 uv;
out vec4 color;
uniform sampler2D source;
uniform vec2 texRes;   // of the whole image
uniform vec2 partPos;  // of which the source may be a part
uniform vec2 partSize;
uniform float tileSize;
uniform float randSeed;

void main()
{
    int sampleRadius = int(max(1.0, floor(tileSize * 0.375 - 0.5)));
    vec2 angles = vec2(dot(uv, vec2(4.27, 1.425)), dot(uv, vec2(2.517, 6.26)));
    vec2 random = fract(sin(angles) * (6789.12345 * randSeed));
    vec2 centre = uv + (random - 0.5) * tileSize / texRes;

    vec4 sum = vec4(0.0);
    for (int y = -sampleRadius; y <= sampleRadius; ++y) {
        for (int x = -sampleRadius; x <= sampleRadius; ++x)
            sum += texture(source, (centre * texRes + vec2(x, y) - partPos) / partSize);
    }
    float side = float(2 * sampleRadius + 1);
    color = sum / (side * side);
}
