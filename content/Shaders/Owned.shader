// Clay in the colour of the pup that wears it, but for what shines by itself.
color _BloomIntensity #ffd23c

surface:
void surface(inout Surface s)
{
    s.color *= mix(_BloomIntensity.rgb, vec3(1.0), v_uv0.y);
    s.sheen = mix(0.35, 0.95, v_uv0.x);
    s.rim = 0.4;
}
