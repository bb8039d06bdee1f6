// White clay that wears one of the pups' colours: eight rows of a texture, 0 is the lowest.
like Clay
texture _RampTex white
float _RampIndex 0

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    s.color *= textureLod(_RampTex, vec2(0.5, (_RampIndex + 0.5) / 8.0), 0.0).rgb;
}
