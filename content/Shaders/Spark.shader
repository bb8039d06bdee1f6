// A little star that shines by itself.
color _Color #ffffff
float _Brightness 1
blend Add
cull None

surface:
void surface(inout Surface s)
{
    vec2 at = abs(v_uv0.xy * 2.0 - 1.0);
    float rays = saturate(1.0 - (at.x * at.y * 26.0 + max(at.x, at.y)));
    float core = saturate(1.0 - length(at) * 2.6);
    s.color *= _Color.rgb * _Brightness;
    s.alpha *= _Color.a * saturate(rays * 1.4 + core);
    s.lit = 0.0;
    s.haze = 0.0;
}
