uniform sampler2D _MainTex;

#pass Copy
#fragment
void main() {
    color = texture(_MainTex, uv);
}
