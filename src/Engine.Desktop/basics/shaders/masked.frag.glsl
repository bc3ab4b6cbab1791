
// Added to the fragment shader of an effect that masks cut out. That shader's own "main" is called "drawUnmasked" here.
#undef main

uniform sampler2D mask;                  // as large as the target
uniform int isInverted;                  // 1: visible outside the masks

void main()
{
    drawUnmasked();
    float coverage = texelFetch(mask, ivec2(gl_FragCoord.xy), 0).a;
    result *= isInverted > 0 ? 1.0 - coverage : coverage;
}
