// Painted ground. The paint says what grows where; this adds the small unevenness that keeps large meadows alive.
color _Color #ffffff
float _Grain 0.05
texture _Paint white

surface:
float dots(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }
float soft(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(dots(i), dots(i + vec2(1, 0)), f.x), mix(dots(i + vec2(0, 1)), dots(i + vec2(1, 1)), f.x), f.y);
}
void surface(inout Surface s)
{
    s.color *= texture(_Paint, v_uv0.xy).rgb * _Color.rgb;
#ifndef LOW_END_DEVICE
    float grain = soft(v_world.xz * 0.35) * 0.6 + soft(v_world.xz * 1.7) * 0.3 + soft(v_world.xz * 6.0) * 0.1 - 0.5;
    s.color *= 1.0 + grain * _Grain * 2.0;
#endif
    s.sheen = 0.0;
    s.rim = 0.06;
}
