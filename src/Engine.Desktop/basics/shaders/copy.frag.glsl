#version 330
in vec2 place;

uniform sampler2D image;

out vec4 result;

void main()
{
    result = texture(image, place);
}
