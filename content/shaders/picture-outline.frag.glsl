#version 330
// Draws a dark line around a picture without ground. Soft shade, which is never quite solid, gets none.
in vec2 place;

uniform sampler2D image;
uniform vec2 pixel;
uniform vec4 _Width;       // in pixels of the picture

out vec4 result;

const vec3 INK = vec3(0.031, 0.055, 0.157);
const int DIRECTIONS = 16;

void main()
{
    float near = 0.0;
    for (int i = 0; i < DIRECTIONS; i++)
    {
        float angle = 6.2832 * float(i) / float(DIRECTIONS);
        vec2 way = vec2(cos(angle), sin(angle)) * pixel * _Width.x;
        near = max(near, max(texture(image, place + way).a, texture(image, place + way * 0.5).a));
    }

    float ink = smoothstep(0.65, 0.95, near);
    vec4 picture = texture(image, place);
    result = picture + vec4(INK * ink, ink) * (1.0 - picture.a);
}
