// A leaf, pointed at both ends, with a rib down its middle.
color _Color #ffffff
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    vec2 at = v_uv0.xy * 2.0 - 1.0;
    float half_width = 0.52 * (1.0 - at.y * at.y);
    if (abs(at.x) > half_width)
    {
        discard;
    }
    s.color *= _Color.rgb * (abs(at.x) < 0.06 ? 0.82 : 1.0);
    s.alpha = 1.0;
    s.lit = 0.0;
}
