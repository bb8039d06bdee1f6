// Water that falls: bright strands that run down and grow longer.
color _Color #a8e6f2
color _Light #ffffff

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
    vec2 p = vec2(v_world.x * 2.6, v_world.y * 0.45 + u_time * 1.7);
    float strands = soft(p) * 0.65 + soft(p * vec2(2.3, 1.6) + 4.0) * 0.35;
    // Where it lands it is nothing but foam.
    float foam = smoothstep(0.9, -0.4, v_world.y);
    s.color = mix(_Color.rgb, _Light.rgb, saturate(smoothstep(0.5, 0.62, strands) * 0.85 + foam));
    s.sheen = 0.5;
    s.rim = 0.4;
}
