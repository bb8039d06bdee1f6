// A butterfly that beats its wings, each at its own moment.
color _Color #ffffff
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    vec2 at = v_uv0.xy * 2.0 - 1.0;
    float open = 0.35 + 0.65 * abs(sin(u_time * 11.0 + v_world.y * 5.0));
    vec2 wing = vec2(abs(at.x) / open, at.y);
    float upper = length((wing - vec2(0.5, 0.32)) / vec2(0.48, 0.42));
    float lower = length((wing - vec2(0.38, -0.42)) / vec2(0.36, 0.38));
    bool is_body = abs(at.x) < 0.07 && abs(at.y) < 0.62;
    if (min(upper, lower) > 1.0 && !is_body)
    {
        discard;
    }
    s.color *= _Color.rgb * (is_body ? 0.35 : min(upper, lower) > 0.72 ? 0.82 : 1.0);
    s.alpha = 1.0;
    s.lit = 0.0;
}
