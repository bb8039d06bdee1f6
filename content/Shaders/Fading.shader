// Clay that goes: the blend says how much of it, grain by grain.
like Sculpt
float _Blend 0

surface:
void surface(inout Surface s)
{
    if (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.0058)))) < _Blend) discard;
    likeSurface(s);
}
