// Clay in spring: trees are in blossom, each in its own pink, and all other green is young. Firs don't care.
like Sculpt

surface:
void surface(inout Surface s)
{
    float green = smoothstep(0.02, 0.16, s.color.g - max(s.color.r, s.color.b)) * step(s.color.b + 0.04, s.color.r);
    vec3 p = v_world * 4.6;
    float tufts = sin(p.x + sin(p.y * 1.3) * 1.2) * sin(p.y * 1.2 + sin(p.z) * 1.3) * sin(p.z * 1.1 + p.x * 0.4) * 0.5 + 0.5;
    float kind = sin(v_world.x * 0.23 + sin(v_world.z * 0.31) * 2.0) * 0.5 + 0.5;
    float bloom = green * smoothstep(1.5, 2.1, v_local.y) * smoothstep(0.3, 0.4, tufts);
    s.color = mix(s.color, s.color * vec3(1.06, 1.07, 0.86), green);
    s.color = mix(s.color, mix(vec3(1.0, 0.74, 0.83), vec3(1.0, 0.93, 0.94), kind) * (0.82 + 0.24 * s.color.g) * _Color.rgb * _Brightness, bloom);
    likeSurface(s);
}
