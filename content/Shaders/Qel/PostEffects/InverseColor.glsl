#include Picture

#pass InverseColor
#fragment
void main() {
    vec4 seen = texture(_MainTex, uv);
    color = vec4(1 - seen.rgb, seen.a);
}
