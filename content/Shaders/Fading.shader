// Clay that goes, grain by grain: the blend says how much of it, or the colour's alpha how much is left.
like Sculpt
float _Blend 0

surface:
void surface(inout Surface s)
{
    if (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.0058)))) < max(_Blend, 1.0 - _Color.a)) discard;
    likeSurface(s);
}
