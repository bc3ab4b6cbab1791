#version 330
// Softens a picture. A larger radius reaches farther; several passes with growing radii make a smooth blur.
in vec2 place;

uniform sampler2D image;
uniform vec2 pixel;
uniform vec4 _Radius;      // in pixels of the source

out vec4 result;

void main()
{
    result = texture(image, place) * 0.2;
    for (int i = 0; i < 8; i++)
    {
        float angle = float(i) * 0.7853982;
        result += texture(image, place + vec2(cos(angle), sin(angle)) * pixel * _Radius.x) * 0.1;
    }
}
