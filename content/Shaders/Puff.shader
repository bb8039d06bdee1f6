// Soft round particles: dust, smoke, steam, sparks.
color _Color #ffffff
float _Softness 0.5
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    float away = length(v_uv0.xy * 2.0 - 1.0);
    s.alpha *= _Color.a * (1.0 - smoothstep(1.0 - _Softness, 1.0, away));
    s.color *= _Color.rgb;
    // Lighter on top, so that a flat disc looks like a ball.
    s.color *= 0.86 + 0.2 * v_uv0.y;
    s.lit = 0.0;
}
