#version 330
// Darkness with a rounded hole. Lengths are pixels, the middle of the hole is counted from that of the screen.
in vec4 tint;

uniform vec2 screenSize;
uniform int upsideDown;
uniform vec4 _CenterX;
uniform vec4 _CenterY;
uniform vec4 _ElongationX;
uniform vec4 _ElongationY;
uniform vec4 _Radius;
uniform vec4 _Thickness;
uniform vec4 _Focus;

out vec4 result;

void main()
{
    vec2 here = gl_FragCoord.xy - screenSize / 2.0;
    if (upsideDown > 0)
        here.y = -here.y;

    vec2 beyond = abs(here - vec2(_CenterX.x, _CenterY.x)) - vec2(_ElongationX.x, _ElongationY.x);
    float distance = length(max(beyond, 0.0)) - _Radius.x;
    result = tint * _Focus.x * smoothstep(0.0, _Thickness.x, distance);
}
