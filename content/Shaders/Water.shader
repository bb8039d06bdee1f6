// The sea and its ponds: slow waves, foam where it meets the shore (vertex colour red tells how near that is).
color _Color #38b4c8
color _Deep #1d82b4
color _Foam #f4fbf7
float _Height 0.07
queue 2400

vertex:
float wave(vec2 p, float t)
{
    return sin(p.x * 0.55 + t * 0.9) * 0.5 + sin(p.y * 0.8 - t * 0.7) * 0.3 + sin((p.x + p.y) * 1.7 + t * 1.6) * 0.2;
}
void modifyWorld(inout vec3 position, inout vec3 normal)
{
    float h = wave(position.xz, u_time), e = 0.4;
    vec3 slope = vec3(wave(position.xz + vec2(e, 0.0), u_time) - h, 0.0, wave(position.xz + vec2(0.0, e), u_time) - h) * _Height / e;
    position.y += h * _Height;
    normal = normalize(vec3(-slope.x, 1.0, -slope.z));
}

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
    vec2 p = v_world.xz;
    float shore = v_color.r;
    float ripple = soft(p * 1.1 + vec2(u_time * 0.25, u_time * 0.1)) + soft(p * 2.3 - vec2(u_time * 0.2, 0.0)) * 0.5;
#ifndef LOW_END_DEVICE
    s.normal = normalize(s.normal + vec3(ripple - 0.75, 0.0, soft(p.yx * 1.3 + u_time * 0.2) - 0.5) * 0.16);
#endif
    s.color = mix(_Deep.rgb, _Color.rgb, saturate(shore * 1.6 + ripple * 0.12));
    float foam = smoothstep(0.91, 0.96, shore + ripple * 0.10 + sin(u_time * 0.8 + shore * 14.0) * 0.04);
    if (foam > 0.0)
    {
        // Close to it one sees that it is froth: holes that drift, fewer of them towards the land.
        float froth = soft(p * 2.1 + vec2(u_time * 0.12, -u_time * 0.2)) * 0.6 + soft(p * 4.7 - vec2(u_time * 0.1)) * 0.4;
        foam *= mix(0.35, 1.0, smoothstep(0.30, 0.42, froth + smoothstep(0.94, 1.02, shore) * 0.25));
    }
    float glitter = smoothstep(1.13, 1.2, ripple) * 0.5;
    s.color = mix(s.color, _Foam.rgb, saturate(foam + glitter));
    s.alpha = 1.0;
    s.sheen = 0.8;
    s.rim = 0.5;
}
