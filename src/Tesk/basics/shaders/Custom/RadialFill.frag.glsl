#version 330
// A picture of which a part around its middle is hidden. Angles are degrees and grow against the clock.
in vec2 place;
in vec4 tint;

uniform sampler2D image;
uniform vec4 _SpriteData;  // the picture's rectangle in its texture: left, top, width, height
uniform vec4 _Angle;       // where both arcs start
uniform vec4 _Arc1;        // hidden clockwise from there
uniform vec4 _Arc2;        // hidden against the clock from there

out vec4 result;

void main()
{
    vec2 fromMiddle = (place - _SpriteData.xy) / _SpriteData.zw - 0.5;
    float angle = degrees(atan(-fromMiddle.y, fromMiddle.x)) - _Angle.x;
    float againstClock = mod(angle, 360.0);
    if (againstClock < _Arc2.x || 360.0 - againstClock < _Arc1.x)
        discard;

    result = texture(image, place) * tint;
}
