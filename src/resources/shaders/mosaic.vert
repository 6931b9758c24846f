#version 150 core

in vec2 vertexCoord;
in vec2 texCoord;
out vec2 uv;
uniform mat4 vertexTransform;

void main()
{
    uv = texCoord;
    gl_Position = vertexTransform * vec4(vertexCoord, 0.0, 1.0);
}
