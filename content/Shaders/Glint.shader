// Laid over a thing: a slanted band of light that wanders across the picture as the ratio goes from 0 to 1.
color _Color #fffbe6
float _ScreenRatio 0
float _Brightness 1
float _Width 0.05
blend Add

surface:
void surface(inout Surface s)
{
    vec2 at = gl_FragCoord.xy / u_screen.xy;
    // Out of the picture at both ends.
    float away = abs(at.x + (at.y - 0.5) * 0.3 - mix(-0.3, 1.3, _ScreenRatio));
    s.color = _Color.rgb;
    s.alpha = _Color.a * saturate(_Brightness * 0.75 * (1.0 - smoothstep(0.0, _Width, away)));
    s.lit = 0.0;
    s.haze = 0.0;
}
